using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The game as everybody sees it who shows something of it: one for each stay in the world.</summary>
public sealed class UiContext : IDisposable
{
    private readonly Dictionary<Type, object> _desks = [];

    public required GameUi Ui { get; init; }
    public required GameClient Client { get; init; }
    public required WorldState World { get; init; }
    public required GameDataStore Data { get; init; }
    public required PlayerController Player { get; init; }
    public required WorldView View { get; init; }

    /// <summary>The pictures of places, as every map shows them.</summary>
    public required Icons Maps { get; init; }

    public required QuestDriver QuestDriver { get; init; }
    public required SoundPlayer Sound { get; init; }
    public required Clock Clock { get; init; }

    /// <summary>What is remembered of this server.</summary>
    public required Settings Settings { get; init; }

    /// <summary>How the player is asked.</summary>
    public required IQuestions Questions { get; set; }

    public required Messages Messages { get; init; }

    /// <summary>What the player reads when the server didn't answer; the message of whoever waited, if nothing.</summary>
    public string? Silence { get; set; }

    /// <summary>Single messages of the server, for whoever waits for them.</summary>
    public MinigameNet News { get; } = new();

    /// <summary>Opens a panel by its name, or the plain window that stands for it.</summary>
    public Action<string> OpenByName { get; init; } = _ => { };

    /// <summary>Out of the world, to the account's other characters.</summary>
    public Action SwitchCharacter { get; init; } = () => { };

    /// <summary>Out of the world, to the login.</summary>
    public Action LogOut { get; init; } = () => { };

    /// <summary>When one who lies on the ground may stand up again, as soon as the server has said so.</summary>
    public DateTimeOffset? ReviveAt { get; set; }

    /// <summary>Where the stick of the screen points.</summary>
    public Vector2 Stick { get; set; }

    /// <summary>The player has left the world, and hears nothing more of what he asked there.</summary>
    public bool Over { get; private set; }

    public PlayerState Me => World.Player;

    public GameRules Rules => Data.Rules;

    /// <summary>
    /// The one of its kind, made when somebody first needs it: a desk, where a subject's rules live, or a panel that is only
    /// hidden when it closes.
    /// </summary>
    public T Get<T>() where T : class
    {
        if (!_desks.TryGetValue(typeof(T), out object? desk))
            _desks[typeof(T)] = desk = Activator.CreateInstance(typeof(T), this)!;
        return (T)desk;
    }

    /// <summary>Answers the player, as long as he is in the world.</summary>
    public void Toast(string text)
    {
        if (!Over)
            Messages.Tell(text);
    }

    /// <summary>What the player reads when something could not be asked.</summary>
    public string Why(Exception failure) => failure switch
    {
        TimeoutException when Silence is not null => Silence,
        // While he plays only the line to his letters and friends can have ended.
        IOException when Client.Ended => "Letters and friends are out of reach. Log in again to see them.",
        _ => failure.Message,
    };

    /// <summary>Says something that nobody should miss, like a new level.</summary>
    public void Announce(string text) => Messages.Announce(text);

    /// <inheritdoc cref="IQuestions.Confirm"/>
    public void Confirm(string text, Action yes, string title = "Friendly Reminder", string yesText = "Confirm",
        string? noText = "Cancel", Action? no = null, bool uninvited = false) =>
        Questions.Confirm(text, yes, title, yesText, noText, no, uninvited);

    /// <inheritdoc cref="IQuestions.AskText"/>
    public void AskText(string title, string placeholder, int most, Action<string> ok, string start = "") =>
        Questions.AskText(title, placeholder, most, ok, start);

    /// <inheritdoc cref="IQuestions.AskNumber"/>
    public void AskNumber(string title, long least, long most, long start, Action<long> ok) =>
        Questions.AskNumber(title, least, most, start, ok);

    /// <summary>Runs a request and says how it ended. Gives whether it was granted.</summary>
    public async Task<bool> DoAsync(Task<Answer> request, string? done = null, Action? ok = null)
    {
        try
        {
            Answer answer = await request;
            if (Over)
                return false;
            if (!answer.Ok)
            {
                Toast(Rules.Error(answer.Code, answer.ErrorParams));
                return false;
            }
            if (!string.IsNullOrEmpty(done))
                Toast(done);
            ok?.Invoke();
            return true;
        }
        catch (Exception exception)
        {
            Log.Warn("A request failed", exception);
            Toast(Why(exception));
            return false;
        }
    }

    public void Do(Task<Answer> request, string? done = null, Action? ok = null) => _ = DoAsync(request, done, ok);

    /// <summary>The same for what perhaps can't even be asked.</summary>
    public Task<bool> DoAsync(Func<Task<Answer>> request, string done)
    {
        async Task<Answer> AskAsync() => await request();
        return DoAsync(AskAsync(), done);
    }

    public void Dispose()
    {
        Over = true;
        foreach (object desk in _desks.Values)
        {
            (desk as IDisposable)?.Dispose();
            // Panels that are only hidden when they close.
            (desk as UiPanel)?.View?.Root.Destroy();
        }
    }
}
