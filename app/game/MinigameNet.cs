/*
 * Keeps a list of listeners per message number, and Feed passes each game event to those
 * registered for its number.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Hands single messages of the server to activities that wait for them.</summary>
public sealed class MinigameNet
{
    private readonly Dictionary<uint, List<Action<ClientEvent>>> _listeners = [];

    public void Listen(uint message, Action<ClientEvent> listener)
    {
        if (!_listeners.TryGetValue(message, out List<Action<ClientEvent>>? listeners))
            _listeners[message] = listeners = [];
        // Equal delegates are kept once, so a single Unlisten is enough however often Listen was
        // called.
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }

    public void Unlisten(uint message, Action<ClientEvent> listener) => _listeners.GetValueOrDefault(message)?.Remove(listener);

    public void Feed(ClientEvent e)
    {
        if (e.Kind != ClientEventKind.Game || !_listeners.TryGetValue(e.MsgId, out List<Action<ClientEvent>>? listeners))
            return;
        // Loops over a copy, because a listener may call Listen or Unlisten while it runs, and
        // changing the list would break the loop.
        foreach (Action<ClientEvent> listener in listeners.ToArray())
            Log.Guard($"An activity could not use the message {e.MsgId}", () => listener(e));
    }
}
