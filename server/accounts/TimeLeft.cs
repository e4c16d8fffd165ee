using System.Text.Json;
using System.Text.Json.Serialization;

namespace OrrinKRAE.Server;

/// <summary>
/// Of a moment by the world's clock the time until then is written down: that clock stands still while the server is closed.
/// </summary>
public sealed class TimeLeft : JsonConverter<long>
{
    public override long Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        World.Now + reader.GetInt64();

    public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) =>
        writer.WriteNumberValue(Math.Max(0, value - World.Now));

    /// <summary>The same for many.</summary>
    public sealed class Each : JsonConverter<Dictionary<int, long>>
    {
        private static readonly JsonSerializerOptions Times = new() { Converters = { new TimeLeft() } };

        public override Dictionary<int, long>? Read(ref Utf8JsonReader reader, Type typeToConvert,
            JsonSerializerOptions options) => JsonSerializer.Deserialize<Dictionary<int, long>>(ref reader, Times);

        public override void Write(Utf8JsonWriter writer, Dictionary<int, long> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, Times);
    }
}
