using R3;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Screens;

/// <summary>The row at the foot of a menu. It closes ranks when a button goes, and makes room when one comes.</summary>
public sealed class MenuFooterWidget : UiComponent
{
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;
    [Wired] internal ScreenParts m_parts = null!;
    internal FooterButtonWidget[] m_buttons = [];

    /// <summary>Hides the ground of a row that has no buttons.</summary>
    internal CanvasGroup? m_canvasGroup;

    readonly CompositeDisposable m_subscriptions = [];

    public void RebuildLayout()
    {
        m_canvasGroup?.Alpha = Array.Exists(m_buttons, button => button.m_root.ActiveSelf) ? 1 : 0;
        m_layoutGroup.Recalculate();
    }

    protected override void OnAwake()
    {
        m_buttons = [.. m_buttons, .. m_parts.Of<FooterButtonWidget>()];
        foreach (var button in m_buttons) m_subscriptions.Add(button.VisibleChangedCommand.Subscribe(_ => RebuildLayout()));
    }

    protected override void OnDestroyed() => m_subscriptions.Dispose();
}
