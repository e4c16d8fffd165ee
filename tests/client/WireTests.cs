/*
 * Checks the JSON, pack and protobuf readers against fixed texts and bytes, then feeds them deep
 * nesting, false lengths and noise. Loosely typed results are compared as text through Show. The
 * tests share no changing state, so their order does not matter.
 */
using System.Text;
using static Vantor.Client.Tests.Notation;

namespace Vantor.Client.Tests;

/// <summary>The notations that files and services use, against bytes and texts that were not written by this program.</summary>
public class WireTests
{
    /// <summary>
    /// In "[1 22]" the character after an element passes for the separator, so the first 2 is
    /// swallowed and the second is the element. Of two equal keys the later value wins.
    /// </summary>
    [Theory]
    [InlineData("  42 trailing", "42")]
    [InlineData("[007, .5, 1E+3]", "[7, 0.5, 1000]")]
    [InlineData("[1 22]", "[1, 2]")]
    [InlineData("{\"a\":1,\"b\":[true,null,\"x\\u0041\\n\"],\"a\":2}", "{a: 2, b: [True, null, xA\n]}")]
    [InlineData("nullx", "null")]
    public void Json_is_read_leniently(string text, string expected) => Assert.Equal(expected, Show(MiniJson.Parse(text)));

    /// <summary>
    /// The place is a zero-based index. In "[1 2]" the 2 passes for a separator, so the error is
    /// the bracket at 4; "2-3" is taken for one number and fails at its start, 3.
    /// </summary>
    [Theory]
    [InlineData("]", 0)]
    [InlineData("[1,2,]", 5)]
    [InlineData("[1 2]", 4)]
    [InlineData("[truefalse]", 6)]
    [InlineData("[1,2-3]", 3)]
    public void Broken_json_tells_where(string text, int place) =>
        Assert.Contains($"bad JSON at {place}", Assert.ThrowsAny<Exception>(() => MiniJson.Parse(text)).Message);

    /// <summary>
    /// The key named belongs to the outermost object: in the third text b is already closed, yet
    /// neither c nor e is named.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("{\"a\":", ", in 'a'")]
    [InlineData("{\"a\":1,\"b\":{\"c\":{\"d\":2},\"e\":{\"f\":3}}", ", in 'b'")]
    [InlineData("[\"\\u00", "")]
    public void Cut_json_says_so(string text, string place) => Assert.Equal("the JSON text ends too early" + place,
        Assert.Throws<ArgumentOutOfRangeException>(() => MiniJson.Parse(text)).Message);

    /// <summary>
    /// Several values lie at an edge between two forms: 31 letters fit the one-byte head BF, 32
    /// need D9 20, and -33 is one too low for a single byte.
    /// </summary>
    public static readonly Rows<(object? Value, string Hex)> Packed = new()
    {
        (null, "C0"), (true, "C3"), ("", "A0"), (Array.Empty<byte>(), "C400"), (200, "CCC8"), (-1, "FF"),
        (-33, "D0DF"), (65536, "CE00010000"), (-32768, "D18000"),
        (new string('a', 31), "BF" + string.Concat(Enumerable.Repeat("61", 31))),
        (new string('a', 32), "D920" + string.Concat(Enumerable.Repeat("61", 32))),
        (new string('a', 65536), "DB00010000" + string.Concat(Enumerable.Repeat("61", 65536))),
        (new object?[65536], "DD00010000" + string.Concat(Enumerable.Repeat("C0", 65536))),
        (new Dictionary<string, object?> { ["a"] = new List<object?> { 1, "b" } }, "81A16192" + "01A162"),
    };

    [Theory, MemberData(nameof(Packed))]
    public void Packs_have_their_bytes_and_come_back(Words row)
    {
        var (value, hex) = Packed[row];
        Assert.Equal(hex, Convert.ToHexString(MiniPack.Serialize(value)));
        // Compared as text, since the value read back may have another number or list type than
        // the one written.
        Assert.Equal(Show(value), Show(MiniPack.Deserialize(Convert.FromHexString(hex))));
    }

    [Fact]
    public void A_message_may_end_early_and_lack_what_it_must_have()
    {
        // 0x0C is an end-group tag and stops the reading, so the 6 after it does not replace the
        // 5.
        Assert.Equal(5, Proto.Decode<Proxa.DBTitleInfo>([0x08, 0x05, 0x0C, 0x08, 0x06]).TitleId);
        Assert.Equal(0, Proto.Decode<Halden.Proto.EncryptToken>([]).Token);
        // Offset 2 and length 2 leave just 08 05; the nines around it must not be read.
        Assert.Equal(5, Proto.Decode<Proxa.DBTitleInfo>([9, 9, 0x08, 0x05, 9], 2, 2).TitleId);
    }

    [Fact]
    public void Hostile_input_ends_in_an_error_and_nothing_else()
    {
        // Lists in lists, and maps in maps.
        foreach (string nested in (string[])["[", "{\"a\":"])
            Assert.ThrowsAny<Exception>(() => MiniJson.Parse(string.Concat(Enumerable.Repeat(nested, 1_000_000))));
        // Each byte opens another level, a list or a map of one. Unlimited recursion would end the
        // whole test process, because .NET cannot catch a stack overflow.
        foreach (byte nested in (byte[])[0x91, 0x81])
            Assert.ThrowsAny<Exception>(() => MiniPack.Deserialize([.. Enumerable.Repeat(nested, 1_000_000)]));
        // Two thousand million elements are promised, and none comes.
        Assert.ThrowsAny<Exception>(() => MiniPack.Deserialize([0xDD, 0x7F, 0xFF, 0xFF, 0xFF]));
        Assert.ThrowsAny<Exception>(() => MiniPack.Deserialize([0xC6, 0x7F, 0xFF, 0xFF, 0xFF]));

        // The fixed seed makes a failing round come again.
        var random = new Random(1);
        byte[] noise = new byte[64];
        for (int i = 0; i < 20_000; i++)
        {
            random.NextBytes(noise);
            foreach (Action read in (Action[])[() => MiniPack.Deserialize(noise),
                () => MiniJson.Parse(Encoding.Latin1.GetString(noise)), () => Proto.Decode<Proxa.DBTaskInfo>(noise),
                () => new AutoSyncMirror<Proxa.DBTaskInfo>(Proxa.DBTaskInfo.Parser).Apply(noise)])
            {
                Exception? failure = Record.Exception(read);
                // No failure at all passes too, as null matches none of these types.
                Assert.False(
                    failure is OutOfMemoryException or NullReferenceException or StackOverflowException or InvalidCastException,
                    $"{failure}");
            }
        }
    }
}
