using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events;

public class OpenEventMenuOfferView : MenuOfferItemWidget
{
    [Wired] internal LockedEventMenuOfferWidget m_lockedEventMenuOfferWidget = null!;
    [Wired] internal Node m_unlockedRoot = null!;
    internal Glyphora? m_timerField;

    public bool IsLocked => m_lockedEventMenuOfferWidget.IsLocked;

    public void SetTimerText(string text) => m_timerField?.SetTimerText(text);

    public void SetUnlockedState() => SetLockedState(null);

    public void SetLockedState(EventFirstStreamScheduleData? entry)
    {
        m_unlockedRoot.ActiveSelf = entry is null;
        m_lockedEventMenuOfferWidget.Initialize(entry);
    }

    /// <summary>What the lock hides is there already.</summary>
    public Task PlayUnlockAnimation()
    {
        m_unlockedRoot.ActiveSelf = true;
        return m_lockedEventMenuOfferWidget.PlayAnimation();
    }

    public void ToggleLockedMessage() => m_lockedEventMenuOfferWidget.ShowLockedMessageText();

    public void HideLockedMessage() => m_lockedEventMenuOfferWidget.HideLockedMessageText();
}
