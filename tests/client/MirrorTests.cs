/*
 * Feeds increments in protobuf wire format to AutoSyncMirror and compares the record it then holds
 * with the expected one. An increment carries its version in field 1 and a reset flag in field 2,
 * and a record's field under ten times its number. Some tests write the bytes as hex, put together
 * by Number, Part, Entry and Varint at the end of the class; others take them from
 * SyncIncrement.Between, which derives them from two states of a record. Increments build on each
 * other, so their order within a test matters.
 */
using Google.Protobuf;
using OrrinKRAE.Server;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>A record that is kept in step by what changed.</summary>
public class MirrorTests
{
    private readonly AutoSyncMirror<RoleBaseInfo> _role = new(RoleBaseInfo.Parser);

    [Fact]
    public void Increments_are_read_byte_by_byte()
    {
        // Version 7; the level (field 5, so 50) becomes 12.
        _role.Apply(Convert.FromHexString("080790030C"));
        // 9003 is the varint 400, which is field 50 with wire type 0, and 0C is its value 12.
        Assert.Equal((7, 1, 12), (_role.Version, _role.Changes, _role.Value.Level));
        // A reset drops what was known, even behind what it brings.
        _role.Apply(Convert.FromHexString("8005031001"));
        // 8005 is field 80 with the value 3, and 1001 behind it is the reset, which clears that 3
        // as well as the level from before.
        Assert.Equal((0, 0), (_role.Value.Level, _role.Value.JobLevel));
    }

    /// <summary>
    /// Ten times the numbers of the record's fields, as an increment has them.
    /// </summary>
    private const int Packs = 10, QuickUses = 20, Cooldowns = 30, Medicines = 60, Arrow = 70, Money = 100;

    /// <summary>
    /// In a map entry field 1 is the key, 0 if missing, and field 2 the operation. For a number,
    /// operation field 1 sets it and a field 3 other than 0 removes it; an empty operation changes
    /// nothing, while an entry without any removes its key. For messages and lists, field 1 brings
    /// the whole and field 2 only changes, with field numbers times ten again inside a message.
    /// Changes to a list go by position: an empty one skips an element, and one beyond the end adds
    /// it.
    /// </summary>
    public static readonly Rows<(string Hex, string Expected)> Increments = new()
    {
        // A map of numbers: set, replaced, without a key, left alone, taken out and put in again, removed in both ways.
        (Entry(Money, 1, Number(1, 5)) + Entry(Money, 2, Number(2, 6)) + Part(Money, Part(2, Number(1, 7))),
            "{ 'currency': { '1': '5', '2': '6', '0': '7' } }"),
        (Entry(Money, 1, Number(1, 5)) + Entry(Money, 1, "") + Entry(Money, 1, Number(3, 0)), "{ 'currency': { '1': '5' } }"),
        (Entry(Money, 1, Number(1, 5)) + Entry(Money, 1, Number(3, 1) + Number(1, 6)), "{ 'currency': { '1': '6' } }"),
        (Entry(Money, 1, Number(1, 5)) + Entry(Money, 2, Number(1, 5)) + Entry(Money, 1, Number(3, 1))
            + Part(Money, Number(1, 2)), "{ }"),
        // A map of messages: changed where nothing was, then whole.
        (Entry(Packs, 1, Part(2, Number(30, 60))) + Entry(Packs, 1, Part(2, Entry(20, 8, Number(1, 9)))),
            "{ 'packInfo': { '1': { 'sortedIndex': { '8': '9' }, 'packCapacity': 60 } } }"),
        (Entry(Packs, 1, Part(2, Number(30, 60))) + Entry(Packs, 1, Part(1, Part(2, Number(1, 8)))),
            "{ 'packInfo': { '1': { 'sortedIndex': { '8': '0' } } } }"),
        // A message: each part, whole, emptied.
        (Part(Cooldowns, Part(2, Entry(10, 1, Number(1, 5))) + Part(2, Entry(10, 2, Number(1, 6)))),
            "{ 'itemCds': { 'data': { '1': '5', '2': '6' } } }"),
        (Part(Cooldowns, Part(2, Entry(10, 1, Number(1, 5))) + Part(1, Part(1, Number(1, 3) + Number(2, 4)))),
            "{ 'itemCds': { 'data': { '3': '4' } } }"),
        (Part(Cooldowns, Part(2, Entry(10, 1, Number(1, 5)) + Number(2, 1))), "{ 'itemCds': { } }"),
        // A message that came whole, and then a part of one within it: of a message, of a map.
        (Part(Medicines, Part(1, Part(1, Number(1, 1) + Number(2, 50))))
            + Part(Medicines, Part(2, Part(10, Part(2, Number(20, 30))))),
            "{ 'medicinesAutoUse': { 'hpConfig': { 'isOpen': true, 'condition': 30 } } }"),
        (Entry(Packs, 1, Part(1, Part(1, Number(1, 8) + Part(2, Number(2, 5) + Number(3, 6)))))
            + Entry(Packs, 1, Part(2, Entry(10, 8, Part(2, Number(30, 7))))),
            "{ 'packInfo': { '1': { 'items': { '8': { 'itemEntry': 5, 'stack': 7 } } } } }"),
        // A list: whole, and then element by element beyond its end.
        (Part(QuickUses, Part(1, Part(1, Number(1, 5)) + Part(1, Number(2, 6))))
            + Part(QuickUses, Part(2, Part(1, Number(20, 7)) + Part(1, "") + Part(1, Number(10, 8)))),
            "{ 'quickUseInfos': [ { 'lieQuickUse': 5, 'itemEntry': 7 }, { 'itemEntry': 6 }, { 'lieQuickUse': 8 } ] }"),
        (Part(QuickUses, Part(1, Part(1, Number(1, 5)) + Part(1, Number(2, 6))))
            + Part(QuickUses, Part(1, Part(1, Number(1, 7)))), "{ 'quickUseInfos': [ { 'lieQuickUse': 7 } ] }"),
        // A number that needs more than 32 bits.
        (Number(Arrow, 1L << 40), "{ 'currentArrowID': '1099511627776' }"),
        // What has no place in the record, or another form there.
        (Number(Arrow, 5) + Number(15, 1) + Part(9990, "FF") + Number(2, 0) + Entry(Money, 0, Number(1, 5)) + Number(Money, 1),
            "{ 'currentArrowID': '5', 'currency': { '0': '5' } }"),
    };

    [Theory, MemberData(nameof(Increments))]
    public void Increments_change_what_they_speak_of(Words row)
    {
        var (hex, expected) = Increments[row];
        var bag = new AutoSyncMirror<DBItemsInfo>(DBItemsInfo.Parser);
        bag.Apply(Convert.FromHexString(hex));
        // The rows are written with single quotes to spare escapes. Protobuf's JSON puts 64-bit
        // numbers in quotes, so '5' and 5 in a row are different types.
        Assert.Equal(expected.Replace('\'', '"'), bag.Value.ToString());
        // Reading Value twice without an increment in between has to give the same object.
        Assert.Same(bag.Value, bag.Value);
    }

    [Fact]
    public void Fields_of_a_newer_server_are_kept()
    {
        string unknown = Number(15, 1) + Part(16, "FF") + Number(15, 2);
        _role.Apply(Convert.FromHexString(Part(RoleBaseInfo.LastLoginSceneVec3FieldNumber * 10, Part(1, unknown))));
        // The content survives but not its order: both values of field 15 are written together,
        // ahead of field 16.
        Assert.Equal(Number(15, 1) + Number(15, 2) + Part(16, "FF"),
            Convert.ToHexString(_role.Value.LastLoginSceneVec3.ToByteArray()));
    }

    [Fact]
    public void What_the_server_writes_of_a_change_makes_the_same_record()
    {
        var before = new DBTaskInfo();
        var after = new DBTaskInfo
        {
            Infos = { [3] = new TaskInfo { TaskId = 3, CompleteNum = { 1, 2 } }, [4] = new TaskInfo { TaskId = 4 } }
        };
        var last = new DBTaskInfo { Infos = { [3] = new TaskInfo { TaskId = 3, CompleteNum = { 2 } } } };
        var mirror = new AutoSyncMirror<DBTaskInfo>(DBTaskInfo.Parser);

        // The mirror is not reset between the steps, so each one has to start from the state where
        // the last one ended. They add two entries, then shorten a list and drop entry 4, then
        // remove the rest.
        foreach (var (from, to) in new[] { (before, after), (after, last), (last, before) })
        {
            mirror.Apply(SyncIncrement.Between(from, to, 1));
            Assert.Equal(to, mirror.Value);
        }
        RoleBaseInfo nowhere = new(), here = new() { LastLoginSceneVec3 = new Vec3 { X = 1.5f, Z = 2 } },
            there = new() { LastLoginSceneVec3 = new Vec3 { X = 2.5f } };
        // The second step takes Z from 2 back to 0, so the increment must state a zero, which
        // protobuf would normally leave out.
        foreach (var (from, to) in new[] { (nowhere, here), (here, there) })
        {
            _role.Apply(SyncIncrement.Between(from, to, 1));
            Assert.Equal(to, _role.Value);
        }
    }

    [Fact]
    public void A_broken_increment_changes_nothing()
    {
        _role.Apply(SyncIncrement.Between(new RoleBaseInfo(), new RoleBaseInfo { Level = 5, Name = "Ann" }, 1));
        byte[] next = SyncIncrement.Between(new RoleBaseInfo { Level = 5, Name = "Ann" },
            new RoleBaseInfo { Level = 6, Name = "Ann Aster" }, 2);

        Assert.ThrowsAny<Exception>(() => _role.Apply(next[..^1]));
        // 0x0B opens a group, which is not supported. It stands behind a complete increment, so
        // the failure comes after all the changes were read, and still neither the values nor the
        // version may move.
        Assert.Equal("unsupported wire type StartGroup",
            Assert.Throws<InvalidDataException>(() => _role.Apply([.. next, 0x0B])).Message);
        Assert.Equal((5, "Ann", 1), (_role.Value.Level, _role.Value.Name, _role.Version));

        // A name that was cut in the middle of a letter is no reason to know nothing of a character.
        next[Array.IndexOf(next, (byte)'r')] = 0xC3;
        // 0xC3 begins a letter of two bytes in UTF-8 and its second byte is missing. It replaces
        // one byte by one, so the lengths in the increment still hold.
        _role.Apply(next);
        Assert.Equal((6, "Ann Aste?", 2), (_role.Value.Level, _role.Value.Name, _role.Version));
    }

    private static string Number(int field, long value) => Varint(field << 3) + Varint(value);

    /// <summary>
    /// Two hex digits make one byte, hence half the length. Content has to be whole bytes in hex.
    /// </summary>
    private static string Part(int field, string content) => Varint(field << 3 | 2) + Varint(content.Length / 2) + content;

    /// <summary>
    /// Entry(100, 1, Number(1, 5)) gives A206 06 0801 12020805: the tag, six bytes of content, key
    /// 1 and the operation.
    /// </summary>
    private static string Entry(int field, int key, string operation) => Part(field, Number(1, key) + Part(2, operation));

    /// <summary>
    /// Writes seven bits at a time, lowest first, with the high bit set while more follow: 400
    /// becomes 90 and then 03. The value must not be negative, as it would pass for less than 128
    /// and be written as a plain number.
    /// </summary>
    private static string Varint(long value) =>
        value < 128 ? value.ToString("X2") : (value & 127 | 128).ToString("X2") + Varint(value >> 7);
}
