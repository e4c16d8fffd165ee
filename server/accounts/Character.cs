using System.Text.Json.Serialization;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Somebody's character, as it is kept from one day to the next.</summary>
public sealed class Character : IRecord
{
    public const string Kind = "character/";

    /// <summary>No game is shown more.</summary>
    public const int MostLetters = 150;

    /// <summary>The end of what never has to be given back.</summary>
    public const long ForGood = long.MaxValue;

    public long Id { get; init; }
    public string Account { get; init; } = "";
    public string Name { get; init; } = "";
    public int Sex { get; init; }
    public int Job { get; set; } = 1000;
    public int Level { get; set; } = 1;
    public int JobLevel { get; set; } = 1;
    public long Experience { get; set; }
    public long JobExperience { get; set; }
    public long Created { get; init; }
    public long LastLogin { get; set; }

    public long Scene { get; set; }
    public float X { get; set; }
    public float Y { get; set; }
    public float Z { get; set; }
    public float Face { get; set; }
    public long Hp { get; set; }
    public long Sp { get; set; }

    /// <summary>Slot and what fills it: hair, hats and other looks.</summary>
    public Dictionary<int, int> Looks { get; init; } = [];

    public Dictionary<int, long> Money { get; init; } = [];
    public List<Stack> Bag { get; init; } = [];

    /// <summary>What is worn, by its place.</summary>
    public Dictionary<int, Stack> Worn { get; init; } = [];

    /// <summary>How often each place was refined: whatever is worn there gives a tenth more for each time.</summary>
    public Dictionary<int, int> Refined { get; init; } = [];

    public Dictionary<int, int> Skills { get; init; } = [];

    /// <summary>Skill groups by their slot on the skill pad.</summary>
    public Dictionary<int, int> Wheel { get; init; } = [];

    /// <summary>Those that he has put there himself.</summary>
    public HashSet<int> Chosen { get; init; } = [];

    /// <summary>Unspent points, by the rank of the jobs whose skills they raise.</summary>
    public Dictionary<int, int> RankPoints { get; init; } = [];

    /// <summary>Unspent points from before they belonged to a rank.</summary>
    public int SkillPoints { get; set; }

    /// <summary>The attributes that points have raised. Every other one is <see cref="SharedRules.FirstStat"/>.</summary>
    public Dictionary<int, int> Stats { get; init; } = [];
    public int StatPoints { get; set; }

    public Dictionary<int, QuestState> Quests { get; init; } = [];

    /// <summary>Which mount is chosen for each slot.</summary>
    public Dictionary<int, int> Mounts { get; init; } = [];

    /// <summary>Mounts that he has for a while, and until when, in milliseconds since 1970.</summary>
    public Dictionary<int, long> LentMounts { get; init; } = [];
    public List<Letter> Letters { get; init; } = [];
    public HashSet<long> Friends { get; init; } = [];
    public HashSet<long> FriendRequests { get; init; } = [];

    /// <summary>Which of the harbour's own people have made themselves known to him.</summary>
    public HashSet<long> Met { get; init; } = [];

    /// <summary>What he has done once that a quest may ask for later: a letter that he has read.</summary>
    public HashSet<long> Events { get; init; } = [];

    public Pastimes Pastimes { get; init; } = new();

    /// <summary>How often limited wares were bought today.</summary>
    public Dictionary<int, int> Bought { get; init; } = [];
    public long BoughtDay { get; set; }

    /// <summary>What he eats and drinks by himself while he fights: for his life, and for his spirit.</summary>
    public Medicines ForLife { get; init; } = new() { Below = 35 };
    public Medicines ForSpirit { get; init; } = new() { Below = 20 };

    /// <summary>
    /// What still works on him, when each skill group, and anything from the bag, may be used again, and when he may stand
    /// up after his last fall, by the world's clock: leaving and coming back changes none of them.
    /// </summary>
    public List<Buff> Buffs { get; init; } = [];
    [JsonConverter(typeof(TimeLeft.Each))]
    public Dictionary<int, long> Cooldowns { get; init; } = [];
    [JsonConverter(typeof(TimeLeft))]
    public long ItemsReadyAt { get; set; }
    [JsonConverter(typeof(TimeLeft))]
    public long ReviveAt { get; set; }

    /// <summary>The harbour's own people have no account, and are written nowhere.</summary>
    string? IRecord.Key => Account.Length > 0 ? Kind + Id : null;

    public int Stat(int id) => Stats.GetValueOrDefault(id, SharedRules.FirstStat);

    /// <summary>A new letter takes the place of the oldest ones that are done with when the box is full.</summary>
    public void Receive(Letter letter)
    {
        Letters.Add(letter);
        while (Letters.Count > MostLetters && Letters.Find(other => other.IsDone) is { } done)
            Letters.Remove(done);
    }

    /// <summary>Whoever orders something by letter needs a place for it. What others send him comes in any case.</summary>
    public bool HasRoomForLetter() => LettersNow().Count(letter => !letter.IsDone) < MostLetters;

    /// <summary>His letters, without those whose time is over.</summary>
    public List<Letter> LettersNow()
    {
        Letters.RemoveAll(letter => letter.Until != 0 && letter.Until < World.Date);
        return Letters;
    }
}

public sealed class Stack
{
    public long Guid { get; init; }
    public int Item { get; init; }
    public int Count { get; set; }

    /// <summary>Kept from being taken apart by mistake.</summary>
    public bool Locked { get; set; }

    /// <summary>It stays with its owner.</summary>
    public bool Bound { get; set; }
}

public sealed class Medicines
{
    public bool On { get; set; } = true;

    /// <summary>In percent of what he can have.</summary>
    public int Below { get; set; }

    /// <summary>Only these; none for whatever any shop has.</summary>
    public int[] Items { get; set; } = [];

    public MedicinesAutoUse Describe() => new() { IsOpen = On, Condition = Below, ItemEntrys = { Items } };
}

public sealed class QuestState
{
    public TaskState Status { get; set; }
    public long[] Done { get; set; } = [];

    /// <summary>In seconds since 1970.</summary>
    public long Started { get; set; }

    /// <summary>The player wants it before the others on his list.</summary>
    public bool Followed { get; set; }
}

public sealed class Letter
{
    public string Id { get; init; } = "";
    public int Template { get; init; }
    public string Title { get; init; } = "";
    public string From { get; init; } = "";
    public string Text { get; init; } = "";
    public long Sent { get; init; }

    /// <summary>When it goes by itself; 0 if it stays.</summary>
    public long Until { get; init; }
    public Gift[] Gifts { get; init; } = [];
    public bool Read { get; set; }
    public bool Taken { get; set; }

    [JsonIgnore]
    public bool HoldsGifts => !Taken && Gifts.Length > 0;

    [JsonIgnore]
    public bool IsDone => Read && !HoldsGifts;
}
