using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

static class ButtonGlare
{
    /// <summary>Lets a soft light pass over a raised button now and then. For the one button of a screen that is to be seen first.</summary>
    public static Node Glaring(this Node button, bool isForced = false)
    {
        button.FindPath("Face")!.Add(new Node("Glare", rect: UiRect.Fill())
        {
            new Image { RaycastTarget = false },
            new GlareMeshEffect(),
            new GlareShaderWidget
            {
                m_overlayOnly = true, m_cornerRadius = Kit.ButtonCorner, m_glareWidthPx = 150, m_glareSoftness = 1, m_glareIntensity = 0.35f, m_moveDuration = 0.7f,
                m_forceShow = isForced, m_startMoveDelay = isForced ? 0 : 3,
            },
        });
        return button;
    }
}
