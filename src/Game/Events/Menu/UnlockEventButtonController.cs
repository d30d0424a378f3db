using Halvane;
using Zarnock.Engine;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events;

/// <summary>Begins an event again that was lost or won, and tells how long that is possible.</summary>
public abstract class UnlockEventButtonController<TView> : EventMenuOfferButtonController<TView> where TView : UnlockEventMenuOfferWidget
{
    protected abstract bool CanRestartEvent();
    protected abstract TimeSpan GetDurationToRestart();
    protected abstract void ShowUnlockPopup();

    protected sealed override void UpdateState()
    {
        var duration = GetDurationToRestart();
        var isVisible = duration > TimeSpan.Zero && CanRestartEvent();
        if (isVisible) View.SetTimerText(TimeConverterUtil.ConvertToStringWithoutZeros(duration));
        SetViewVisible(isVisible);
    }

    protected sealed override void OnTimerTick() => UpdateState();

    protected sealed override void OnButtonClick() => ShowUnlockPopup();
}

public class UnlockEventMenuOfferWidget : MenuOfferItemWidget
{
    [Wired] internal Glyphora m_timerText = null!;

    public void SetTimerText(string text)
    {
        if (m_timerText.SetTimerText(text)) RecalculateLayout();
    }
}
