using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The copies of materials for surfaces with a blend of their own or a picture to paint with.</summary>
public sealed class SurfaceMaterialPool : SharedMaterialClonePool<SurfaceMaterialKey>
{
    SurfaceMaterialPool() { }

    public static SurfaceMaterialPool Instance { get; } = new();

    /// <summary>The material to draw a surface with: a copy that <paramref name="reference"/> holds, or the source itself when that will do.</summary>
    public static Material? Resolve(ref MaterialCloneRef<SurfaceMaterialKey> reference, Material source, LayerBlend blend, Texture? texture)
    {
        if (blend != LayerBlend.Normal || texture is not null) return reference.Bind(Instance, new(source.InstanceId, blend, texture), source);
        reference.Release();
        return source;
    }

    /// <summary>Throws when a material can't be drawn with a blend.</summary>
    public static void ValidateUse(Material? material, LayerBlend blend)
    {
        BlendState.RequireMaterial(material);
        BlendState.Resolve(blend);
        if (blend != LayerBlend.Normal) BlendState.Validate(material!);
    }

    protected override Material CreateClone(in SurfaceMaterialKey key, EngineObject source)
    {
        if (source is not Material material) throw new ArgumentException("A surface material source must be a Material.", nameof(source));
        return new Material(material)
        {
            Name = key.texture is null ? $"{material.Name} ({key.blend})" : $"{material.Name} ({key.blend}, {key.texture.Name})",
            HideFlags = HideFlags.HiddenAndNotSaved,
        };
    }

    protected override void OnRebind(Material runtime, in SurfaceMaterialKey key, EngineObject source)
    {
        var material = (Material)source;
        if (key.blend != LayerBlend.Normal) BlendState.Validate(material);
        if (runtime.Shader != material.Shader) runtime.Shader = material.Shader;
        runtime.CopyPropertiesFrom(material);
        BlendState.Apply(runtime, key.blend);
        if (key.texture is null) return;
        runtime.SetKeyword(HalvaneShaderIds.PaintTextureKeyword, true);
        runtime.SetTexture(HalvaneShaderIds.PaintTexture, key.texture);
    }

    /// <summary>The copies for the surfaces of one renderer, by their number.</summary>
    public sealed class Slots
    {
        MaterialCloneRef<SurfaceMaterialKey>[] references = [];

        public Material? Resolve(int index, Material source, LayerBlend blend, Texture? texture)
        {
            if (index >= references.Length) Array.Resize(ref references, Math.Max(index + 1, 2 * references.Length));
            return SurfaceMaterialPool.Resolve(ref references[index], source, blend, texture);
        }

        /// <summary>Lets go of everything from a number on.</summary>
        public void ReleaseFrom(int index)
        {
            for (; index < references.Length; index++) references[index].Release();
        }
    }
}
