using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The game as panels and the main screen see it.</summary>
public sealed class UiContext
{
    public required GameUi Ui { get; init; }
    public required GameClient Client { get; init; }
    public required WorldState World { get; init; }
    public required GameDataStore Data { get; init; }
    public required PlayerController Player { get; init; }
    public required WorldView View { get; init; }
    public required Minimap Minimap { get; init; }
    public required QuestDriverHost Quests { get; init; }
    public required SoundPlayer Sound { get; init; }
    public required Clock Clock { get; init; }
    public Action<string> Toast { get; init; } = _ => { };
    public Action<string> OpenByName { get; init; } = _ => { };

    /// <summary>Where the stick of the screen points.</summary>
    public Vector2 Stick { get; set; }

    public PlayerState Me => World.Player;

    public GameRules Rules => Data.Rules;

    /// <summary>Runs a request and says how it ended. Gives whether it was granted.</summary>
    public Task<bool> DoAsync(Task<Answer> request, string? done = null, Action? ok = null) => Outcome.TellAsync(request, Rules, Toast, done, ok);

    public void Do(Task<Answer> request, string? done = null, Action? ok = null) => _ = DoAsync(request, done, ok);
}
