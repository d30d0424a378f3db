/*
 * Puts three glares on one page for comparison. The first is made by a mesh effect and a shader
 * widget on the picture itself, the second comes with the kit's button through Glaring, and the
 * third is a separate image that a widget moves. They are forced to show.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class GlarePage : UiComponent;

/// <summary>A light across a picture, drawn with it; the one over buttons; and one that is a picture itself.</summary>
sealed class GlareTemplate : Template<GlarePage>
{
    protected override Node Build(GlarePage page)
    {
        // Both rects are used twice, for a node and for the widget that moves the light, and have
        // to stay the same. The light is 320 high in a frame of 220, so the mask cuts 50 off above
        // and below.
        var (bounds, light) = (UiRect.Box(780, 220, 0, -500), UiRect.Box(90, 320));
        return new("Glare", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Kit.Paper },
            new Node("Drawn", rect: UiRect.Box(780, 220, 0, 500))
            {
                Ground(), new GlareMeshEffect(), new GlareShaderWidget { m_forceShow = true, m_startMoveDelay = 0, m_glareWidthPx = 160, m_glareIntensity = 0.7f },
            },
            Kit.MainButton("win.next", out _, UiRect.Box(780, 220)).Glaring(isForced: true),
            new Node("Moved", rect: bounds)
            {
                Ground(),
                new RectMask(),
                new GlareWidget { m_moveBounds = bounds, m_moveTransform = light, m_forceShow = true, m_startMoveDelay = 0 },
                new Node("Light", rect: light) { new Image { Color = Color.White.WithAlpha(0.5f), RaycastTarget = false } },
            },
        };
    }

    static Image Ground() => new() { Color = Kit.Plum, RaycastTarget = false };
}
