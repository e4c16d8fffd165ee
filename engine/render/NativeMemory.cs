using System.Runtime.InteropServices;

namespace OrrinKRAE.Engine;

/// <summary>How the C library behind native code deals with memory.</summary>
internal static partial class NativeMemory
{
    private const int TrimThreshold = -1, TopPad = -2;

    /// <summary>
    /// A software renderer takes some megabytes for each frame's triangles and gives them back at its end. The C library
    /// hands them on to the system every time, and getting them again page by page costs more than the drawing.
    /// </summary>
    public static void KeepFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThreshold, 256 << 20);
            _ = SetOption(TopPad, 16 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, with habits of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
