/*
 * Shows the way to the booster as a row of marks with a text, and puts a countdown bar in their
 * place when a timed booster is lit. PlayAnimation sets it all from the stored data; OnUpdate then
 * keeps the countdown going while its text is active. ShowBar turns one of bar and marks on and
 * the other off.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksProgressWidget : UiComponent
{
    /// <summary>For which all marks are seen lit.</summary>
    const float LookTime = 0.6f;

    [Wired] internal FireworksMarksWidget m_marks = null!;
    [Wired] internal Glyphora m_goalText = null!, m_timerText = null!;
    [Wired] internal Slider m_timerProgressBar = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    /// <summary>The countdown of a booster that has just been lit takes the marks' place once they are all there.</summary>
    public void PlayAnimation()
    {
        var (stored, goal) = (Model.Data, Provider.GetLevelsToActivateBooster());
        var lighting = m_marks.Show(stored.LastShownProgress, stored.CurrentProgress, goal);
        m_goalText.SetText(stored.IsBoosterActive
            ? Terms.Translate("fireworks.lit", Provider.GetRevealCharactersCount())
            : Terms.Translate("fireworks_target", goal - stored.CurrentProgress));

        var isCountingDown = m_timerText.Node.ActiveSelf = stored.IsBoosterActive && Provider.IsTimedBooster();
        var hasNews = stored.LastShownProgress < stored.CurrentProgress;
        ShowBar(isCountingDown && !hasNews);
        // Hung onto the sequence that lights the marks, so the bar waits for the last of them plus
        // LookTime, however many are new.
        if (isCountingDown && hasNews) lighting.AppendPause(LookTime).Append(() => ShowBar(true));
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        if (!m_timerText.Node.ActiveSelf || Provider is null) return;

        var left = Provider.GetBoosterDuration();
        // The bar is renewed only when SetTimerText returns true. Its value is the share that is
        // left: 15 of 60 minutes give 0.25.
        if (m_timerText.SetTimerText(left)) m_timerProgressBar.Value = (float)left.TotalMinutes / Provider.GetBoosterDurationMinutes();
    }

    void ShowBar(bool isShown) => (m_timerProgressBar.Node.ActiveSelf, m_marks.Node.ActiveSelf) = (isShown, !isShown);
}
