/*
 * Turns the mesh of a text into a list of quads that tests can compare. It hooks the end of a
 * rebuild, forces one, and copies the vertex data out of each draw while the generator still
 * offers it.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Paints;

/// <summary>One quad of a text's mesh, with what its first vertex says.</summary>
sealed record DrawnQuad(Vector3[] Corners, Color32 Color, Vector4 Glyph, Vector4 Coverage, Vector4[] Paint, Texture? Texture, Material? Material, LayerBlend Blend)
{
    public Rect Bounds => GlyphFace.Read(Corners, 0).Bounds;
    /// <summary>
    /// The mode is the remainder by 4 of the first coverage value: 5 and 129 both give 1.
    /// </summary>
    public CoverageMode Mode => (CoverageMode)((int)Coverage.X % 4);

    /// <summary>Has the mesh made once more, and gives its quads in the order in which they are drawn.</summary>
    public static List<DrawnQuad> Of(TextHost host, GlyphoraBase text)
    {
        // Pending rebuilds are finished before subscribing; one that came later would add its
        // quads a second time.
        host.Step(2);
        List<DrawnQuad> quads = [];
        var generator = text.MeshGenerator!;
        generator.onRebuildEnd.Subscribe(Read);
        text.SetDirty(GlyphoraDirty.Mesh);
        host.Step();
        generator.onRebuildEnd.Unsubscribe(Read);
        Assert.DoesNotContain(host.Messages, message => message.Exception is not null);
        return quads;

        void Read()
        {
            foreach (var draw in generator.CollectRenderData())
                for (var i = 0; i < draw.triangleCount; i += 6)
                {
                    // Six indices make one quad, and the first of them, counted from the draw's
                    // vertex offset, names the first of its four vertices.
                    var first = draw.vertexOffset + draw.triangles[draw.triangleOffset + i];
                    quads.Add(new(
                        draw.vertices[first..(first + 4)], draw.colors[first], draw.uvs1![first], draw.uvs2?[first] ?? default,
                        draw.uvs3?[first..(first + 4)] ?? new Vector4[4], draw.paintTexture, draw.materialOverride, draw.blend));
                }
        }
    }
}
