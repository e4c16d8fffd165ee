/*
 * Draws one mesh with its object's world matrix, which also carries the mesh's box, so both move
 * together.
 */
namespace OrrinKRAE.Engine;

/// <summary>A mesh that moves with its object.</summary>
public sealed class MeshRenderer : Renderer
{
    public required Mesh Mesh { get; set; }

    public override Bounds WorldBounds => Mesh.Bounds.Transform(Object.Placement.World);

    internal override void Draw(WorldPainter painter, Camera camera) => painter.Draw(Mesh, Material, Object.Placement.World);
}
