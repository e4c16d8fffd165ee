namespace OrrinKRAE.Engine;

/// <summary>The keys that games and text fields ask for.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    One, Two, Three, Four, Five, Six, Seven, Eight, Nine,
    Left, Right, Up, Down, Home, End, Tab, Enter, Backspace, Delete, Escape,
}
