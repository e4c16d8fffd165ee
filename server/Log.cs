using System.Text;

namespace OrrinKRAE.Server;

/// <summary>What the server tells its keeper. On a full disk this has gaps, and the server goes on.</summary>
public sealed class Log(TextWriter file) : TextWriter
{
    public override Encoding Encoding => file.Encoding;

    public override void WriteLine(string? value)
    {
        try
        {
            file.WriteLine(value);
        }
        catch (IOException)
        {
        }
    }
}
