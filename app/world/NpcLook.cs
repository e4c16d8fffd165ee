/*
 * Turns one row of the "look" table into a body, an idle name and worn pieces; without a text
 * under "b" there is no look, and slots with an empty model are left out.
 */
namespace OrrinKRAE.Mobile;

/// <summary>A person made of a body and what he wears.</summary>
public sealed record NpcLook(string Body, string Idle, IReadOnlyList<PlayerLook.Piece> Pieces)
{
    private static readonly (string Key, int Slot)[] Slots =
        [("h", 0), ("r", 7), ("f", 2), ("m", 3), ("a", 1), ("l", 9), ("w", 10)];

    internal static NpcLook? Read(object? row) =>
        MiniJson.Path(row, "b") is not string body
            ? null
            : new NpcLook(body, GameRules.Str(row, "i"),
                [.. Slots.Select(slot => new PlayerLook.Piece(slot.Slot, GameRules.Str(row, slot.Key)))
                    .Where(piece => piece.Model.Length > 0)]);
}
