namespace OrrinKRAE.Content;

/// <summary>A corner, an edge's middle, or the centre of a parent.</summary>
public enum Spot
{
    TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight,
}
