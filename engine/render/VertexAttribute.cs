namespace OrrinKRAE.Engine;

/// <summary>Where each part of a vertex stands in the shaders.</summary>
internal static class VertexAttribute
{
    public const uint Position = 0;
    public const uint Normal = 1;
    public const uint Color = 2;
    public const uint Uv = 3;
    public const uint Skin = 4;
    public const uint FineSkin = 5;
}
