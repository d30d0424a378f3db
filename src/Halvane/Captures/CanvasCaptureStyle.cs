using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>What draws must have in common to become one. The clip rectangle is in the space of the root canvas.</summary>
readonly record struct CanvasCaptureStyle(Material Material, Texture? Texture, Rect? Clip, Vector2 Softness)
{
    public void Apply(PropertyBlock properties)
    {
        properties.Clear();
        if (Texture is not null) properties.SetTexture(ShaderIds.MainTexture, Texture);
        if (Clip is not { } clip) return;
        properties.SetVector(ShaderIds.ClipRect, new(clip.XMin, clip.YMin, clip.XMax, clip.YMax));
        properties.SetFloat(ShaderIds.ClipSoftnessX, Softness.X);
        properties.SetFloat(ShaderIds.ClipSoftnessY, Softness.Y);
    }
}
