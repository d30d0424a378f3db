/*
 * Builds materials on demand and caches them by shader and tier. Ui, World and CanvasImage all go
 * through Get, which creates a material on a miss and switches on the keyword of its tier.
 * WarmUpUi draws the same cached materials once into a tiny target, using a quad that needs no
 * camera. Callers share these instances, so a change to one shows wherever it is used;
 * SurfaceMaterialPool makes copies for surfaces that differ.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The materials that all surfaces share, one for each tier. They are made when first asked for and stay.</summary>
public static class HalvaneMaterials
{
    /// <summary>
    /// The display name isn't part of the key: whoever asks first for a shader and tier names the
    /// material.
    /// </summary>
    static readonly Dictionary<(string Shader, HalvaneSurfaceTier Tier), Material> materials = [];
    static Mesh? warmUpQuad;

    public static Material CanvasImage => Get(HalvaneCore.Shaders.CanvasImage, "Canvas image");

    /// <summary>Covers everything, whatever the matrices.</summary>
    public static Mesh WarmUpQuad => warmUpQuad ??= MakeWarmUpQuad();

    public static Material Ui(HalvaneSurfaceTier tier) => Get(HalvaneCore.Shaders.Ui, "Halvane UI", tier);

    public static Material World(bool lit, HalvaneSurfaceTier tier) =>
        lit ? Get(HalvaneCore.Shaders.WorldLit, "Halvane World Lit", tier) : Get(HalvaneCore.Shaders.World, "Halvane World", tier);

    /// <summary>Has the driver compile what these tiers draw with, before the first frame that needs it.</summary>
    public static void WarmUpUi(params ReadOnlySpan<HalvaneSurfaceTier> tiers)
    {
        // Checks all tiers before creating anything, so one excluded tier means that none is
        // warmed up.
        var features = HalvaneSettings.ShaderFeatures;
        foreach (var tier in tiers)
            if (!features.HasFlag(HalvaneShaderVariants.Tiers[(int)tier].Feature))
                throw new ArgumentException($"{tier} draws surfaces the shader profile {features} leaves out of the build.", nameof(tiers));

        using var target = new RenderTarget(4, 4, 24, name: "Halvane warm-up");
        var commands = new CommandList("Halvane warm-up");
        commands.SetTarget(target);
        commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Identity);
        // With identity matrices the corners at -1 and 1 are already clip space, so the quad fills
        // the target.
        foreach (var tier in tiers) commands.Draw(WarmUpQuad, Matrix4x4.Identity, Ui(tier));
        Gpu.Current.Execute(commands);
    }

    static Material Get(string shader, string name, HalvaneSurfaceTier tier = HalvaneSurfaceTier.Full)
    {
        if (materials.TryGetValue((shader, tier), out var material)) return material;
        // The tier is used as an index, so the order of the Tiers table must follow the enum. A
        // tier without a keyword gets the plain name.
        var keyword = HalvaneShaderVariants.Tiers[(int)tier].Keyword;
        material = new Material(HalvaneCore.Shaders.Require(shader), keyword is null ? name : $"{name} {tier}") { HideFlags = HideFlags.HiddenAndNotSaved };
        if (keyword is not null) material.SetKeyword(keyword, true);
        // Stored last: if Require throws for a missing shader, nothing is cached and the next call
        // tries again.
        return materials[(shader, tier)] = material;
    }

    /// <summary>
    /// The fields must keep the order and sizes of the layout in MakeWarmUpQuad: 3 floats and six
    /// times 4, 27 in all.
    /// </summary>
    readonly record struct WarmUpVertex(Vector3 Position, Vector4 Tangent, Vector4 Color, Vector4 Uv0, Vector4 Uv1, Vector4 Uv2, Vector4 Uv3)
    {
        /// <summary>
        /// A depth of 0.5 lies inside the clip range whether that starts at 0 or at -1.
        /// </summary>
        public WarmUpVertex(float x, float y) : this(new(x, y, 0.5f), new(1, 0, 0, -1), Vector4.One, default, default, default, default) { }
    }

    static Mesh MakeWarmUpQuad()
    {
        var mesh = new Mesh("Halvane warm-up quad") { HideFlags = HideFlags.HiddenAndNotSaved };
        // All that the vertices of a text have.
        var layout = new VertexLayout(
            new(VertexAttribute.Position, 3), new(VertexAttribute.Tangent, 4), new(VertexAttribute.Color, 4), new(VertexAttribute.Uv0, 4),
            new(VertexAttribute.Uv1, 4), new(VertexAttribute.Uv2, 4), new(VertexAttribute.Uv3, 4));
        // Two triangles that share the diagonal from (-1, -1) to (1, 1).
        mesh.Set<WarmUpVertex>(layout, [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)], [0, 1, 2, 2, 3, 0]);
        mesh.MarkUnreadable();
        return mesh;
    }
}
