/*
 * Names the choices of beard, with None first so that a value nobody sets means no beard.
 */
namespace OrrinKRAE.Content;

public enum Beard
{
    None,
    Moustache,
    Chin,
    Short,
    Full,
    Long,
}
