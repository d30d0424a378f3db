using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

/// <summary>The layer of flights. It lies among the rows of the board, and so scrolls with them.</summary>
public sealed class WordCurtainFlyAnimationWidget : UiComponent, IGamePanelElement
{
    [Inject] readonly WordCurtainFlyAnimationController m_animationController = null!;

    public UiRect TargetTransform => Rect;

    public void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) => m_animationController.SetView(this);

    /// <summary>The screen of the next level may be there already.</summary>
    public void DeInitializeGamePanelElement()
    {
        if (m_animationController.View == this) m_animationController.SetView(null);
    }

    public void ShowElement() { }
    public void HideElement() { }

    protected override void OnAwake() => m_animationController.SetView(this);
    protected override void OnDestroyed() => DeInitializeGamePanelElement();

    internal static Node Create() => new("Flights", tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(0, 0, anchor: Anchor.Top)) { new WordCurtainFlyAnimationWidget() };
}
