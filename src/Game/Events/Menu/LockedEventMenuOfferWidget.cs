using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Lies over such a button, and tells in a bubble at which level it opens.</summary>
public sealed class LockedEventMenuOfferWidget : UiComponent
{
    [Wired] internal BaseBoosterBubbleWidget m_lockedBubbleWidget = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal UnlockAnimation m_eventUnlockAnimation = null!;
    internal string m_lockedLocalizationTextKey = "Complete level N to unlock";
    /// <summary>Under the name, where the button has one: the level at which it opens.</summary>
    internal Glyphora? m_noteText;

    EventFirstStreamScheduleData? m_entry;

    public bool IsLocked => m_entry is not null;

    /// <param name="entry">Null takes it away.</param>
    public void Initialize(EventFirstStreamScheduleData? entry)
    {
        (m_entry, Node.ActiveSelf, m_canvasGroup.Alpha) = (entry, entry is not null, 1);
        if (entry is not null) m_noteText?.SetText(Terms.Translate("event.unlock_level", entry.LevelToUnlock));
    }

    /// <summary>Or hides it, if it is there.</summary>
    public void ShowLockedMessageText()
    {
        if (m_lockedBubbleWidget.IsShowing || m_entry is null)
        {
            HideLockedMessageText();
            return;
        }
        m_lockedBubbleWidget.UpdateMessageText(Terms.Translate(m_lockedLocalizationTextKey, m_entry.LevelToUnlock));
        m_lockedBubbleWidget.ShowWidget();
    }

    public void HideLockedMessageText() => m_lockedBubbleWidget.HideWidget();

    public async Task PlayAnimation()
    {
        await m_eventUnlockAnimation.PlayUnlockAnimation(DestroyToken);
        await m_canvasGroup.FadeTo(0, Kit.ArriveTime).WaitAsync(DestroyToken);
        Initialize(null);
    }
}
