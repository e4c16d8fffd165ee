/*
 * Takes from a movement message the place, walk, face, duration and kind, straight from its
 * protobuf bytes. Read goes through the outer fields and hands the inner message to TryAdd, which
 * hands the two groups of numbers to the static TryAdd. Whenever one of them meets a field it does
 * not expect, it gives up, and Read decodes the whole message in the ordinary way and builds the
 * step from that. Both ways must therefore give the same result for the same bytes.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>
/// What counts of a movement. A crowd tells of thousands a second, so the usual ones are read where they lie, without making
/// a message of them.
/// </summary>
internal struct Step
{
    /// <summary>
    /// A protobuf key is the field's number shifted by three bits, with the wire type in the low
    /// three: field 3 of wire type 2 has the key 26. Comparing whole keys thus checks number and
    /// type at once.
    /// </summary>
    private const uint Who = MovementChangeNtf.UidFieldNumber << 3 | FieldReader.Varint,
        Transition = MovementChangeNtf.TransTypeFieldNumber << 3 | FieldReader.Varint,
        Info = MovementChangeNtf.MovementInfoFieldNumber << 3 | FieldReader.Bytes;

    private const uint Pos = MovementInfo.PosFieldNumber << 3 | FieldReader.Bytes,
        ServerTime = MovementInfo.ServerTimeFieldNumber << 3 | FieldReader.Varint,
        MoveDuration = MovementInfo.MoveDurationFieldNumber << 3 | FieldReader.Varint,
        Facing = MovementInfo.FaceFieldNumber << 3 | FieldReader.Float,
        FaceMove = MovementInfo.FaceMoveFieldNumber << 3 | FieldReader.Varint,
        MoveType = MovementInfo.MoveTypeFieldNumber << 3 | FieldReader.Varint,
        MovementWalk = MovementInfo.MovementWalkFieldNumber << 3 | FieldReader.Bytes;

    /// <summary>
    /// The slow way, from a decoded message. A missing place or walk leaves its flag false and its
    /// numbers 0.
    /// </summary>
    public Step(MovementInfo info)
    {
        (Face, Duration, Kind) = (info.Face, info.MoveDuration, info.MoveType);
        if (info.Pos is { } place)
            (HasPlace, Place) = (true, new Vector4(place.X, place.Y, place.Z, 0));
        if (info.MovementWalk is { } walk)
            (HasWalk, Walk) = (true, new Vector4(walk.Dir, walk.Speed, walk.Acc, walk.EndHeight));
    }

    public bool HasPlace { get; private set; }

    /// <summary>X, y and z.</summary>
    public Vector4 Place;

    public bool HasWalk { get; private set; }

    /// <summary>Its direction and its speed.</summary>
    public Vector4 Walk;

    public float Face { get; private set; }
    public int Duration { get; private set; }
    public MovementType Kind { get; private set; }

    /// <summary>Who moved and how; no step when the message holds none.</summary>
    public static (long Who, Step? Step) Read(byte[] change)
    {
        var (who, step, moves) = (0L, default(Step), false);
        var fields = new FieldReader(change);
        while (!fields.AtEnd)
        {
            switch (fields.ReadVarint())
            {
                case Who:
                    who = (long)fields.ReadVarint();
                    break;
                // Not needed, but its value must be read, or the next key would be looked for in
                // the wrong byte.
                case Transition:
                    fields.ReadVarint();
                    break;
                // If the inner message is not understood, the guard fails and control falls to the
                // default. That the reader has moved on and the step is half filled does no harm,
                // for the default starts again from all the bytes.
                case Info when step.TryAdd(fields.ReadBytes()):
                    moves = true;
                    break;
                default:
                    var whole = Proto.Decode<MovementChangeNtf>(change);
                    return (whole.Uid, whole.MovementInfo is { } info ? new Step(info) : null);
            }
        }
        return (who, moves ? step : null);
    }

    /// <summary>
    /// False means that an unexpected field came; what was stored until then must not be used.
    /// </summary>
    private bool TryAdd(ReadOnlySpan<byte> info)
    {
        var fields = new FieldReader(info);
        while (!fields.AtEnd)
        {
            switch (fields.ReadVarint())
            {
                case Pos when TryAdd(fields.ReadBytes(), ref Place):
                    HasPlace = true;
                    break;
                case MovementWalk when TryAdd(fields.ReadBytes(), ref Walk):
                    HasWalk = true;
                    break;
                case Facing:
                    Face = fields.ReadFloat();
                    break;
                case MoveDuration:
                    Duration = (int)fields.ReadVarint();
                    break;
                case MoveType:
                    Kind = (MovementType)fields.ReadVarint();
                    break;
                case ServerTime or FaceMove:
                    fields.ReadVarint();
                    break;
                default:
                    return false;
            }
        }
        return true;
    }

    /// <summary>Both kinds of small messages hold up to four numbers and nothing else.</summary>
    private static bool TryAdd(ReadOnlySpan<byte> numbers, ref Vector4 to)
    {
        // The span lies over the caller's own X, Y, Z and W, so writing to it fills the vector
        // without a copy. This is why Place and Walk are fields: a property cannot be passed by
        // ref.
        Span<float> all = MemoryMarshal.CreateSpan(ref to.X, 4);
        var fields = new FieldReader(numbers);
        while (!fields.AtEnd)
        {
            ulong field = fields.ReadVarint();
            // The low three bits are the wire type and the rest is the field's number, which must
            // be 1 to 4 to fit the span. Key 21 is field 2 as a float and goes to index 1, which
            // is Y.
            if ((field & 7) != FieldReader.Float || field >> 3 is < 1 or > 4)
                return false;
            all[(int)(field >> 3) - 1] = fields.ReadFloat();
        }
        return true;
    }
}
