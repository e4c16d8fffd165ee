using Google.Protobuf;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>How it stands when one comes, or what happens while one looks. Several are added up.</summary>
public delegate void Turn(Sitting now);

/// <summary>Where one begins: a panel, or what opens by itself.</summary>
public sealed record Start(Turn Open)
{
    public static implicit operator Start(string panel) => new(now =>
    {
        if (now.Desk.Plain is null)
            now.Game.Ui.Open(UiRegistry.CreatePanel(panel, now.Game)!);
        else
            now.Game.Get<Encounters>().Screens!.Open(panel);
    });
}

/// <summary>
/// What somebody does, and what comes of it, in this order. A finger taps where words stand, or what goes by that name: the last
/// of several, or the one that is meant by "name #2". Each tap is a double one, and says things once.
/// </summary>
public sealed class Row
{
    private static readonly Task<GameDataStore> Content = Desk.OwnAsync();

    private readonly bool _plain;
    private readonly List<Turn> _steps = [];
    private string? _lastTap;
    private int _taps;
    private Row? _like, _refusal;

    private Row(bool plain, IEnumerable<Turn> steps) => (_plain, _steps) = (plain, [.. steps]);

    public static Row At(Start place, params Turn[] so) => new(false, Coming(place, so));

    /// <summary>The same in plain windows.</summary>
    public static Row Plainly(Start place, params Turn[] so) => new(true, Coming(place, so));

    private static IEnumerable<Turn> Coming(Start place, Turn[] so) =>
        [now => now.Game.Player.Tick(0, default, null!), .. so, now => (now.Place = place).Open(now)];

    private Row Do(Turn step)
    {
        _lastTap = null;
        _steps.Add(step);
        return this;
    }

    public Row Tap(params string[] all)
    {
        foreach (string what in all)
        {
            Do(now =>
            {
                now.Look();
                now.Desk.Touch(what);
            });
            (_lastTap, _taps) = (what, _taps + 1);
        }
        return this;
    }

    /// <summary>A double click that means two steps.</summary>
    public Row TapTwice(string what) => Do(now => now.Desk.Touch(what, times: 2));

    public Row Write(string text) => Do(now => now.Desk.Write(text));

    /// <summary>What was asked for until here has its answer.</summary>
    public Row Answered() => Do(now => now.AwaitAnswer());

    /// <summary>Meanwhile something happens.</summary>
    public Row Then(params Turn[] turns) => Do(now =>
    {
        // Whoever has just come has seen how it was before.
        now.Desk.Frame();
        foreach (Turn turn in turns)
        {
            turn(now);
            now.Desk.Frame();
            // Plain windows look again as they are drawn, and whoever asks for names asks twice.
            _ = now.Desk.Texts;
            if (!now.Server.Speaks.IsSet)
                continue;
            now.AwaitAll();
            now.AwaitAll();
        }
    });

    /// <summary>In this order; three dots stand for other words. What is said in passing comes last.</summary>
    public Row Reads(string told) => Do(now =>
    {
        now.Desk.Until(() => Eyes.Follow($"| {Wording.Bare(now.Desk.Read)} |", told), $"One doesn't read '{told}'.");
        now.Look();
        Reader.Look(now.Desk);
    });

    /// <summary>The same with its pictures. A frame is called by its colour, and at last come the figures in a window.</summary>
    public Row Sees(string seen) => Do(now => Eyes.See(now.Desk, seen));

    /// <summary>What is marked as chosen is called by the first word on it.</summary>
    public Row SeesChosen(string all) => Do(now => Eyes.SeeChosen(now.Desk, all));

    /// <summary>Where a red dot is, and how much waits if it says so.</summary>
    public Row SeesWaiting(string all) => Do(now => Eyes.SeeWaiting(now.Desk, all));

    /// <summary>Which way the arrows point that tell what is folded and sorted.</summary>
    public Row SeesArrows(string ways) => Do(now => Eyes.SeeArrows(now.Desk, ways));

    /// <summary>What can't be done any more from the last tap on is faint, and what can be done is clear.</summary>
    public Row Becomes(string faint = "", string clear = "")
    {
        string last = TakeLastTap();
        return Do(now => Eyes.SeeFaint(now.Desk, last, faint, clear));
    }

    /// <summary>The last tap does it, and one can paste it elsewhere.</summary>
    public Row Copies(string text)
    {
        string last = TakeLastTap();
        return Do(now =>
        {
            string copied = "";
            now.Desk.Host.Input.WriteClipboard = written => copied = written;
            now.Desk.Touch(last);
            Assert.Equal(text, copied);
        }).Reads("Copied");
    }

    public Row IsOffered(string what) => Do(now => now.Desk.Until(() => now.Desk.Offers(what), $"'{what}' isn't offered."));

    /// <summary>Say first when it is offered: whoever looks for another name never finds it.</summary>
    public Row IsNotOffered(string what) => Do(now =>
    {
        now.Desk.Wait(20);
        // What the server has to take away may take longer.
        now.Desk.Until(() => !now.Desk.Texts.Split(" | ").Contains(what) && !now.Desk.Offers(what), $"'{what}' is offered.");
    });

    /// <summary>Whichever way one comes to something, it looks the same.</summary>
    public Row LooksLike(Row other)
    {
        _like = other;
        return this;
    }

    public Row Opens(string panel) =>
        Do(now => now.Desk.Until(() => (now.Desk.Opened, now.Desk.Ui.Covers) == (panel, true), $"{panel} doesn't open."));

    /// <summary>Nor does it come back.</summary>
    public Row Closes() => Do(now =>
    {
        now.Desk.Until(() => !now.Desk.Ui.Covers, "It stays.");
        now.Desk.Host.Frame(1);
        now.Desk.Wait(5);
        Assert.False(now.Desk.Ui.Covers, $"One reads again: {now.Desk.Read}");
    });

    /// <summary>
    /// The server hears it after the last tap, if there is one, and nothing else. Whoever is asked once more, and says no, has
    /// said nothing.
    /// </summary>
    public Row Says(params Wish[] wishes)
    {
        string? last = _lastTap is null ? null : TakeLastTap();
        if (wishes.Length > 0 && _taps > 1 && last is "Confirm" or "Yes" or "OK")
            _refusal = new Row(_plain, _steps).Do(now =>
                Hear(now, last == "Yes" ? "No" : now.Desk.Offers("Cancel") ? "Cancel" : Desk.Beside, []));
        return Do(now => Hear(now, last, wishes));
    }

    public Row Says(uint id, IMessage said) => Says(new Wish(id, said));

    public Row Says(string service, params object[] whom) => Says(new Wish(service, whom));

    public Row SaysNothing() => Says();

    private string TakeLastTap()
    {
        string last = _lastTap ?? throw new InvalidOperationException("A tap comes first.");
        _steps.RemoveAt(_steps.Count - 1);
        return last;
    }

    private static void Hear(Sitting now, string? last, Wish[] wishes)
    {
        string told = string.Join<Wish>(" | ", wishes);
        string Heard() => string.Join(" | ", now.Listen(wishes));
        if (last is not null)
        {
            now.Look();
            Assert.True(Heard().Length == 0, $"Before one taps '{last}' the server hears {Heard()}.");
            // The answer may come before the last tap.
            now.Desk.Touch(last, times: 3, before: now.AwaitAll);
        }
        now.Desk.Until(() => Heard().Length > 0 || told.Length == 0, "The server hears nothing.");
        // What is said twice comes a moment later, and some of it only after an answer.
        now.Desk.Wait(20);
        for (string heard = "-"; heard != Heard();)
        {
            heard = Heard();
            now.AwaitAll();
        }
        Assert.True(Heard() == told,
            $"After '{last}' the server hears '{Heard()}' in place of {(told.Length == 0 ? "nothing" : $"'{told}'")}.");
        now.Forget();
    }

    public async Task TryAsync(ScriptedWorld world)
    {
        GameDataStore data = await Content;
        string[] seen = Play(world, data, compared: _like is not null);
        if (_like is not null)
            Assert.Equal(_like.Play(world, data, compared: true), seen);
        _refusal?.Play(world, data, compared: false);
    }

    /// <summary>What is seen in the end.</summary>
    private string[] Play(ScriptedWorld world, GameDataStore data, bool compared)
    {
        using var now = new Sitting(world, data, _plain);
        _steps.ForEach(step => step(now));
        now.Look();
        if (!compared)
            return [];
        now.AwaitAll();
        now.Desk.Wait(20);
        return now.Desk.Sight;
    }
}
