using System.Buffers.Binary;
using System.Security.Cryptography;
using Google.Protobuf;
using Halden.Proto;

namespace Vantor.Client.Game;

/// <summary>The connections to the two gates: how they are keyed, and how their frames become events.</summary>
public sealed partial class GameClient
{
    private const int SessionKeySize = 20;

    private readonly Dictionary<ClientChannel, TaskCompletionSource> _handshakes = [];

    /// <summary>Every connection of this session, the latest first; those that are still being made, too.</summary>
    private readonly List<ClientChannel> _channels = [];

    /// <summary>Opens a connection and agrees on its key.</summary>
    private async Task<ClientChannel> ConnectAsync(string hostPort, ClientChannel.FrameHandler handler,
        int silenceMs = SharedRules.SilenceMs)
    {
        ClientChannel channel = await ClientChannel.ConnectAsync(hostPort, Receive, Timeout, silenceMs).ConfigureAwait(false);
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_handshakes)
        {
            _handshakes[channel] = done;
            _channels.Insert(0, channel);
        }
        channel.Closed += OnChannelClosed;
        try
        {
            // The session may have ended while the connection was made.
            ObjectDisposedException.ThrowIf(_disposed, this);
            channel.SendRaw(GateFrame.RequestToken, []);
            await done.Task.WaitAsync(Timeout).ConfigureAwait(false);
            return channel;
        }
        catch (Exception exception)
        {
            channel.Dispose();
            if (exception is TimeoutException)
                throw new TimeoutException($"no key handshake from {hostPort}");
            throw;
        }
        finally
        {
            lock (_handshakes)
                _handshakes.Remove(channel);
        }

        // Both gates agree on a key in the same way; everything else is their own.
        void Receive(ClientChannel sender, ushort index, ReadOnlySpan<byte> body)
        {
            if (index == GateFrame.Token)
                AnswerEncryptToken(sender, body);
            else if (index == GateFrame.KeyConfirmed)
                Handshake(sender)?.TrySetResult();
            else
                handler(sender, index, body);
        }
    }

    private TaskCompletionSource? Handshake(ClientChannel channel)
    {
        lock (_handshakes)
            return _handshakes.GetValueOrDefault(channel);
    }

    private void OnMicroFrame(ClientChannel channel, ushort index, ReadOnlySpan<byte> body)
    {
        switch (index)
        {
            case GateFrame.ServiceReply:
                OnServiceReply(Proto.Decode<MsResponse>(body));
                break;
            case GateFrame.ServicePush:
                var push = Proto.Decode<MsPush>(body);
                Inbox.Add(new ClientEvent(ClientEventKind.MicroPush)
                {
                    Name = push.Service + "." + push.Method,
                    Body = push.Params.ToByteArray(),
                });
                break;
        }
    }

    internal void OnGameFrame(ClientChannel channel, ushort index, ReadOnlySpan<byte> body)
    {
        switch (index)
        {
            case GateFrame.Connected:
                int type = (int)Proto.Decode<ConnectServerResp>(body).Type;
                Inbox.Add(new ClientEvent(ClientEventKind.ConnectResponse) { ConnectResult = type });
                break;
            case GateFrame.EntityMessageIn:
                Inbox.Add(ReadEntityMessage(body));
                break;
            case GateFrame.CreateEntity:
                var entity = Proto.Decode<ChannelEntityInfo>(body);
                Inbox.Add(new ClientEvent(ClientEventKind.Entity)
                {
                    Name = entity.Type.ToStringUtf8(),
                    Body = entity.EntityId.ToByteArray(),
                });
                break;
            case GateFrame.Disconnect:
                Inbox.Add(new ClientEvent(ClientEventKind.Disconnect) { Name = "kicked", Body = body.ToArray() });
                break;
        }
    }

    private static ClientEvent ReadEntityMessage(ReadOnlySpan<byte> body)
    {
        var message = Proto.Decode<EntityMessage>(body);
        if (message.HasMethodName)
            return new ClientEvent(ClientEventKind.Rpc)
            {
                Name = message.MethodName.ToStringUtf8(),
                Body = message.Parameters.ToByteArray(),
            };
        ReadOnlySpan<byte> parameters = message.Parameters.Span;
        return new ClientEvent(ClientEventKind.Game)
        {
            MsgId = BinaryPrimitives.ReadUInt32LittleEndian(parameters),
            Body = parameters[4..].ToArray(),
        };
    }

    /// <summary>
    /// Makes the session key and sends it under the gate's own key, with the token that came from the gate. Without a
    /// handshake under way a token means nothing: it must not change the key of a running connection.
    /// </summary>
    private void AnswerEncryptToken(ClientChannel channel, ReadOnlySpan<byte> body)
    {
        if (Handshake(channel) is null)
            return;
        byte[] sessionKey = RandomNumberGenerator.GetBytes(SessionKeySize);
        var key = new EncryptKey
        {
            HeadPadding = ByteString.CopyFrom(RandomNumberGenerator.GetBytes(8)),
            Key = ByteString.CopyFrom(sessionKey),
            Token = Proto.Decode<EncryptToken>(body).Token,
            TailPadding = ByteString.CopyFrom(RandomNumberGenerator.GetBytes(16)),
        };
        using var rsa = RSA.Create(_gateKey);
        byte[] secret = rsa.Encrypt(key.ToByteArray(), RSAEncryptionPadding.OaepSHA1);
        channel.EnableConvertor(sessionKey);
        channel.Send(GateFrame.ConfirmKey, new EncryptKeyString { KeyString = ByteString.CopyFrom(secret) });
    }

    private void OnChannelClosed(ClientChannel channel, Exception? error)
    {
        Handshake(channel)?.TrySetException(error ?? new IOException("connection closed"));
        if (channel != _game && channel != _micro)
            return;
        bool isGame = channel == _game;
        if (!_disposed)
            Warn($"The {(isGame ? "game" : "service")} gate's connection ended: {error?.Message ?? "the server closed it"}");
        Inbox.Add(new ClientEvent(ClientEventKind.Disconnect) { Name = isGame ? "game" : "micro" });
        if (isGame)
            Inbox.Fail(error ?? new IOException("the game server closed the connection"));
    }

    /// <summary>
    /// Says that the player is still there, and wants no answer: a server with nothing to tell is silent. A line that is
    /// dead ends by itself.
    /// </summary>
    private void SafeHeartbeat()
    {
        if (_game is not { IsOpen: true })
            return;
        try
        {
            SendGameBytes(MessageId.Heartbeat, []);
        }
        catch (IOException)
        {
            // The connection just ended: its own event says so.
        }
    }
}
