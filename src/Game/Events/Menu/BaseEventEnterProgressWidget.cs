/*
 * Turns an event's currency count and goal into the progress text of its button. Subclasses read
 * the counts in ShowWidget and can hand them to UpdateProgressView, as PreInitialize does for an
 * event still to come.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>The line on an event's button that tells how far the player is.</summary>
public abstract class BaseEventEnterProgressWidget : UiComponent
{
    [Wired] internal Glyphora m_progressText = null!;
    internal string m_localizationKey = "Progress NM";

    public abstract void ShowWidget(EventStorageData data);

    /// <summary>For an event that has not begun.</summary>
    public virtual void PreInitialize(EventScheduleData entry)
    {
        // "300" shows as 0 of 300; a text that isn't a whole number leaves the line as it was.
        if (int.TryParse(entry.Currency, CultureInfo.InvariantCulture, out var goal)) UpdateProgressView(0, goal);
    }

    protected virtual void UpdateProgressView(int current, int max) => m_progressText.SetText(Terms.Translate(m_localizationKey, current, max));
}

public sealed class RegularEventEnterProgressWidget : BaseEventEnterProgressWidget
{
    /// <summary>
    /// Currency beyond the goal is cut: 12 of 10 shows as 10 of 10.
    /// </summary>
    public override void ShowWidget(EventStorageData data) =>
        UpdateProgressView(Math.Min(data.GetCurrentCurrencyCount(), data.FinalMaxCurrency), data.FinalMaxCurrency);
}
