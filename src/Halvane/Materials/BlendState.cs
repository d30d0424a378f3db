/*
 * Turns a layer blend into a pair of blend factors and writes them to a material as floats. Apply
 * takes the pair from Resolve, while Validate only checks that the shader has both properties.
 * Apply doesn't call Validate, so callers that need the check make it first, as
 * SurfaceMaterialPool.OnRebind does for blends other than Normal.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using static Zarnock.Engine.Drawing.BlendFactor;

namespace Halvane;

/// <summary>Layer blends as the factors that shaders read from their material. Colours are premultiplied.</summary>
public static class BlendState
{
    /// <summary>
    /// With Normal, a layer of alpha 0.25 is added whole and keeps 0.75 of what is below. Inherit
    /// has no factors and throws, so it must be replaced before this call.
    /// </summary>
    public static (BlendFactor Source, BlendFactor Destination) Resolve(LayerBlend blend) => blend switch
    {
        LayerBlend.Normal => (One, OneMinusSrcAlpha),
        LayerBlend.Multiply => (DstColor, OneMinusSrcAlpha),
        LayerBlend.Screen => (One, OneMinusSrcColor),
        LayerBlend.Additive => (One, One),
        LayerBlend.Exclusion => (OneMinusDstColor, OneMinusSrcColor),
        _ => throw new ArgumentOutOfRangeException(nameof(blend), blend, "Unsupported layer blend mode."),
    };

    public static void Apply(Material material, LayerBlend blend)
    {
        RequireMaterial(material);
        // Resolved before the first write, so an unsupported blend throws and leaves the material
        // as it was.
        var (source, destination) = Resolve(blend);
        material.SetFloat(ShaderIds.SrcBlend, (float)source);
        material.SetFloat(ShaderIds.DstBlend, (float)destination);
    }

    /// <summary>Throws unless the material's shader blends as it is told.</summary>
    public static void Validate(Material material)
    {
        RequireMaterial(material);
        if (!material.HasProperty(ShaderIds.SrcBlend) || !material.HasProperty(ShaderIds.DstBlend))
            throw new InvalidOperationException($"Material '{material.Name}' does not implement the Halvane layer blend contract.");
    }

    internal static void RequireMaterial(Material? material)
    {
        if (!EngineObject.Exists(material)) throw new ArgumentNullException(nameof(material));
    }
}
