using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>A part of a level's screen that makes way when the level is solved.</summary>
public class FadingGamePanelElement : UiComponent, IGamePanelElement
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public virtual void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) { }
    public virtual void DeInitializeGamePanelElement() { }

    public void ShowElement() => Fade(1);
    public void HideElement() => Fade(0);

    void Fade(float alpha)
    {
        Tweens.Kill(m_canvasGroup);
        m_canvasGroup.FadeTo(alpha, Kit.ArriveTime);
    }
}
