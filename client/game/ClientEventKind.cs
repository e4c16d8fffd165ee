namespace Vantor.Client.Game;

public enum ClientEventKind
{
    /// <summary>A numbered game message.</summary>
    Game = 0,

    /// <summary>A method that the server calls on one of the player's entities.</summary>
    Rpc = 1,

    /// <summary>A new entity of the connection.</summary>
    Entity = 2,

    /// <summary>The game gate's answer to the wish to be connected.</summary>
    ConnectResponse = 3,

    /// <summary>News from a service of the micro gate.</summary>
    MicroPush = 4,

    /// <summary>A closed connection ("game", "micro"), or the game gate's notice before it closes one ("kicked").</summary>
    Disconnect = 5,
}
