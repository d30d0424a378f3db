/*
 * Fills a popup with the player's current IQ and rank percentage, asking the provider again at
 * each showing.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Tells the score, and what the tasks are good for.</summary>
public sealed class DailyTaskInfoPopupPanel : ClosablePanelAnimated
{
    [Wired] internal Glyphora m_targetIqText = null!, m_infoText = null!;

    [Inject] DailyTaskProvider Provider { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // Both texts are set before the base call, so the panel begins to open with the current
        // numbers in it.
        m_targetIqText.SetText($"{Provider.GetCurrentIq()} {Terms.Translate("IQ")}");
        m_infoText.SetText(Terms.Translate("tasks.rank", Terms.WithUnit(Provider.GetCurrentIqPercent(), "percent")));
        base.ShowPanel(showInstant);
    }
}
