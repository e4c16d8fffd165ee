/*
 * Checks which role names the server accepts, with one server shared through the class fixture.
 * The theory logs a visitor in, sends the row's name straight to CreateRoleAsync and compares the
 * result code with the row's, where 0 means accepted. Walled, a helper beside it, searches a
 * navigation grid for two points that are close in a straight line but not on foot.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Games that have been tampered with gain nothing.</summary>
public sealed class CheatTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int DeepBreath = 1004;

    /// <summary>Two spots four metres apart, with something between them and a way round it of thirty metres or none.</summary>
    private static (Vector3 From, Vector3 To) Walled(NavGrid ground)
    {
        // Cells are numbered row by row: with a width of 100, cell 205 is x 5, z 2, which gives
        // the points (5.5, 2.5) and (9.5, 2.5).
        for (int cell = 0; cell < ground.Width * ground.Height; cell++)
        {
            var (x, z) = (cell % ground.Width, cell / ground.Width);
            if (ground.Base(x, z) is not (true, var height) || ground.Base(x + 4, z) is not (true, var there))
                continue;
            Vector3 from = new(x + 0.5f, height, z + 0.5f), to = new(x + 4.5f, there, z + 0.5f), at = from;
            if (ground.CanWalk(from.X, from.Y, from.Z, to.X, to.Z, out _))
                continue;
            float far = 0;
            foreach (Vector3 corner in PathFinder.Find(ground, from, to, slips: true) ?? [])
            {
                far += Vector3.Distance(at, corner);
                at = corner;
            }
            // A sum of 0 means that Find gave no corners, so there is no way round; otherwise the
            // way from corner to corner must be longer than 26.
            if (far is 0 or > 26)
                return (from, to);
        }
        throw new InvalidOperationException("there is no such wall");
    }

    /// <summary>
    /// Spaces, capitals and look-alike letters don't make a new name, while accents and vowel signs
    /// pass only in some places.
    /// </summary>
    [Theory]
    [InlineData("harbour office", Refusal.NameTaken)]
    [InlineData("HarbourOffice", Refusal.NameTaken)]
    [InlineData("H\u0430rbour \u039Fffice", Refusal.NameTaken)]
    [InlineData("\uFF28arbour O\uFF46\uFF46ice", Refusal.NameTaken)]
    [InlineData("Harbour O\uFB03ce", Refusal.NameCharacters)]
    [InlineData("lvy Lantern", Refusal.NameTaken)]
    [InlineData("Tilda \u0280eed", Refusal.NameTaken)]
    [InlineData("B\u1D0Fsun Hake", Refusal.NameCharacters)]
    [InlineData("system", Refusal.NameTaken)]
    [InlineData("The Exchange", Refusal.NameTaken)]
    [InlineData("\u3164\u3164\u3164", Refusal.NameCharacters)]
    [InlineData("Liar\u02C8", Refusal.NameCharacters)]
    [InlineData("Lian", 0)]
    [InlineData("A\u0301nn", 0)]
    [InlineData("A\u0316nn", Refusal.NameCharacters)]
    [InlineData("अनन्या", 0)]
    [InlineData("अनन्याा", Refusal.NameCharacters)]
    [InlineData("ि्अन", Refusal.NameCharacters)]
    [InlineData("Anิn", Refusal.NameCharacters)]
    [InlineData("น้ำฝน", 0)]
    [InlineData("น้้ำฝน", Refusal.NameCharacters)]
    public async Task Nobody_is_mistaken_for_somebody_else(string name, int refusal)
    {
        using Visitor liar = await Visitor.ComeAsync(server.Address, "Liar");
        Assert.Equal(refusal, (await liar.Client.CreateRoleAsync(name, 1000, 1, 0)).Result);
    }
}
