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
        _role.Apply(Convert.FromHexString("0807" + Field(RoleBaseInfo.LevelFieldNumber * 10, "0C")));
        Assert.Equal((7, 1, 12), (_role.Version, _role.Changes, _role.Value.Level));
        // A reset drops what was known, even behind what it brings.
        _role.Apply(Convert.FromHexString(Field(RoleBaseInfo.JobLevelFieldNumber * 10, "03") + "1001"));
        Assert.Equal((0, 0), (_role.Value.Level, _role.Value.JobLevel));

        string Field(int number, string value) => Varint(number << 3) + value;
        static string Varint(int value) => value < 128 ? value.ToString("X2") : (value & 127 | 128).ToString("X2") + Varint(value >> 7);
    }

    [Fact]
    public void What_the_server_writes_of_a_change_makes_the_same_record()
    {
        var before = new DBTaskInfo();
        var after = new DBTaskInfo { Infos = { [3] = new TaskInfo { TaskId = 3, CompleteNum = { 1, 2 } }, [4] = new TaskInfo { TaskId = 4 } } };
        var last = new DBTaskInfo { Infos = { [3] = new TaskInfo { TaskId = 3, CompleteNum = { 2 } } } };
        var mirror = new AutoSyncMirror<DBTaskInfo>(DBTaskInfo.Parser);

        foreach (var (from, to) in new[] { (before, after), (after, last), (last, before) })
        {
            mirror.Apply(SyncIncrement.Between(from, to, 1));
            Assert.Equal(to, mirror.Value);
        }
    }

    [Fact]
    public void A_broken_increment_changes_nothing()
    {
        _role.Apply(SyncIncrement.Between(new RoleBaseInfo(), new RoleBaseInfo { Level = 5, Name = "Ann" }, 1));
        byte[] next = SyncIncrement.Between(new RoleBaseInfo { Level = 5, Name = "Ann" }, new RoleBaseInfo { Level = 6, Name = "Ann Aster" }, 2);

        Assert.ThrowsAny<Exception>(() => _role.Apply(next[..^1]));
        Assert.Equal((5, "Ann", 1), (_role.Value.Level, _role.Value.Name, _role.Version));
    }
}
