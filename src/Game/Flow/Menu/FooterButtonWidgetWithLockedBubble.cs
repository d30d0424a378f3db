using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>A button at the foot of the menu that, while it is locked, says in a bubble what opens it. There it also tells that it has opened.</summary>
public abstract class FooterButtonWidgetWithLockedBubble : FooterButtonWidget, IMenuNews
{
    [Wired] internal BaseBoosterBubbleWidget m_lockedBubbleWidget = null!;

    public bool HasNews { get; private set; }

    protected override bool LockInteractableInLockedState => false;

    /// <summary>What it says of itself until the player has seen it open, unless a neighbour that opens with it speaks for both.</summary>
    protected virtual string? OpenedTextKey => null;

    public override void ShowWidget()
    {
        base.ShowWidget();
        HasNews = !IsLocked() && OpenedTextKey is not null;
        if (!HasNews) return;
        m_lockedBubbleWidget.UpdateMessageText(Terms.Translate(OpenedTextKey!));
        m_lockedBubbleWidget.ShowWidget();
    }

    public override void HideWidget()
    {
        m_lockedBubbleWidget.Node.ActiveSelf = false;
        base.HideWidget();
    }

    protected abstract string GetLockedBubbleText();

    protected abstract void Open();

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        if (IsLocked()) ShowLockedBubble();
        else Open();
    }

    void ShowLockedBubble()
    {
        m_lockedBubbleWidget.UpdateMessageText(GetLockedBubbleText());
        if (m_lockedBubbleWidget.IsShowing) m_lockedBubbleWidget.HideWidget();
        else m_lockedBubbleWidget.ShowWidget();
    }
}
