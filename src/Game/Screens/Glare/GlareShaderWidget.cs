using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>A glare that is drawn with the picture itself. It stands beside a graphic and its <see cref="GlareMeshEffect"/>.</summary>
public sealed class GlareShaderWidget : BaseGlareWidget
{
    static readonly int s_position = Shader.Id("_GlarePos");

    /// <summary>Shows nothing but the glare, over something that is there already.</summary>
    internal bool m_overlayOnly;
    /// <summary>Such an overlay is not drawn between its sweeps.</summary>
    internal bool m_disableWhenIdle = true;
    internal Color m_glareColor = Color.White;
    internal float m_glareIntensity = 1, m_glareWidthPx = 60, m_glareSoftness = 0.5f, m_glareAngle = 25;
    /// <summary>Sweeps in place of the band; its width of 0 means its own.</summary>
    internal Texture? m_glareTexture;
    internal float m_glareTextureWidthPx;
    internal bool m_glareFlipX, m_glareFlipY;
    /// <summary>The round corners of what it shines on.</summary>
    internal float m_cornerRadius;

    Material? m_material;
    Graphic? m_graphic;
    float m_glarePos;

    public GlareShaderWidget() => m_moveDuration = 0.55f;

    /// <summary>For something to lie on: a light that passes over it whenever it is told to.</summary>
    public static Node Once(float corner, out GlareShaderWidget glare) => new("Glare", rect: UiRect.Fill())
    {
        new Image { RaycastTarget = false },
        new GlareMeshEffect(),
        (glare = new()
        {
            m_overlayOnly = true, m_cornerRadius = corner, m_glareWidthPx = 120, m_glareSoftness = 1, m_glareIntensity = 0.6f,
            m_playFromStart = false, m_isLooping = false, m_startMoveDelay = 0, m_forceShow = true,
        }),
    };

    protected override void Park() => SetGlarePos(0);

    protected override void ResetToDefaults() => SetGlarePos(0);

    protected override Tween Move(float duration) => Tween.To(this, static widget => widget.m_glarePos, static (widget, value) => widget.SetGlarePos(value), 1f, duration);

    protected override void OnStart()
    {
        (m_graphic, m_material) = (Node.GetComponent<Graphic>(), Node.GetComponent<GlareMeshEffect>()?.MaterialInstance);
        if (m_material is null)
        {
            Enabled = false;
            return;
        }
        m_material.SetVector(Shader.Id("_GlareColor"), new(m_glareColor.R, m_glareColor.G, m_glareColor.B, m_glareColor.A));
        Set("_GlareIntensity", m_glareIntensity);
        Set("_GlareWidthPx", m_glareWidthPx);
        Set("_GlareSoftness", m_glareSoftness);
        Set("_GlareAngle", m_glareAngle);
        Set("_GlareFlipX", m_glareFlipX ? 1 : 0);
        Set("_GlareFlipY", m_glareFlipY ? 1 : 0);
        Set("_GlareCorner", m_cornerRadius);
        m_material.SetKeyword("_GLARE_OVERLAY_ONLY", m_overlayOnly);
        m_material.SetKeyword("_GLARE_USE_TEXTURE", m_glareTexture is not null);
        if (m_glareTexture is not null)
        {
            m_material.SetTexture(Shader.Id("_GlareTex"), m_glareTexture);
            Set("_GlareTexWidthPx", m_glareTextureWidthPx > 0 ? m_glareTextureWidthPx : m_glareTexture.Width);
        }
        SetGlarePos(0);
        base.OnStart();

        void Set(string property, float value) => m_material.SetFloat(Shader.Id(property), value);
    }

    void SetGlarePos(float value)
    {
        m_glarePos = value;
        m_material?.SetFloat(s_position, value);
        if (m_overlayOnly && m_disableWhenIdle) m_graphic?.Enabled = value is > 0 and < 1;
    }
}
