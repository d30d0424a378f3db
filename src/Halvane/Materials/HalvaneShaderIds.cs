/*
 * Looks up the ids of shader properties once, so that drawing code passes ints instead of strings.
 * The names must match those in the shaders exactly.
 */
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Properties that the framework's shaders read.</summary>
public static class HalvaneShaderIds
{
    public const string GlyphColorMaxLodName = "_HalvaneGlyphColorMaxLod";
    /// <summary>
    /// A keyword, switched by name and not by id. SurfaceMaterialPool sets it on copies that have a
    /// texture, together with PaintTexture.
    /// </summary>
    public const string PaintTextureKeyword = "HALVANE_PAINT_TEXTURE";

    public static readonly int GlyphSdf = Shader.Id("_HalvaneGlyphSdf");
    public static readonly int GlyphMsdf = Shader.Id("_HalvaneGlyphMsdf");
    public static readonly int GlyphColor = Shader.Id("_HalvaneGlyphColor");
    public static readonly int GlyphSdfTexelSize = Shader.Id("_HalvaneGlyphSdf_TexelSize");
    public static readonly int GlyphMsdfTexelSize = Shader.Id("_HalvaneGlyphMsdf_TexelSize");
    public static readonly int GlyphColorTexelSize = Shader.Id("_HalvaneGlyphColor_TexelSize");
    public static readonly int ShapeVertices = Shader.Id("_HalvaneShapeVertices");
    public static readonly int PaintTexture = Shader.Id("_HalvanePaintTexture");
    public static readonly int MeshPadding = Shader.Id("_HalvaneMeshPadding");
}
