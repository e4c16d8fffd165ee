namespace OrrinKRAE.Server;

/// <summary>Who may come in under a name. The password is kept as a salted hash.</summary>
public sealed class Account : IRecord
{
    public const string Kind = "account/";

    public string Name { get; init; } = "";
    public byte[] Salt { get; init; } = [];
    public byte[] Hash { get; init; } = [];

    string IRecord.Key => Kind + Name;
}

/// <summary>The key by which games know this server.</summary>
public sealed class ServerKey : IRecord
{
    public const string Kind = "gate";

    public string Pem { get; init; } = "";

    string IRecord.Key => Kind;
}
