using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>A picture that has its full colours only once it is earned.</summary>
public sealed class RevealedPicture : Image
{
    static readonly int s_power = Shader.Id("_Power");

    Material? m_material;

    /// <summary>From 0, faded, to 1.</summary>
    public float Power
    {
        get;
        set => DefaultMaterial.SetFloat(s_power, field = value);
    }

    public override Material DefaultMaterial => m_material ??= new(Shader.Find("UI/Reveal")!);

    public Tween PowerTo(float power, float duration) => Tween.To(this, static picture => picture.Power, static (picture, value) => picture.Power = value, power, duration);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_material?.Destroy();
    }
}
