/*
 * Offers two quotes of the calendar through one interface: today's, and the latest one that was
 * missed. FindQuote gives a text, or null when there is nothing to offer, and Open swaps the menu
 * for the calendar. Neither class keeps a result between the two calls, so QuoteOfAMissedDay
 * searches for its day again in Open.
 */
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

public sealed class QuoteOfTheDay(
    MonthlyEventAvailableProvider available, MonthlyLevelBundleProvider days, MonthlyDateTimeProvider time, UIManager panels, PoolablePanelsPresenter menus)
    : IQuoteElsewhere
{
    public int Order => 10;

    public string? FindQuote() => available.IsAvailable() && !days.IsDayCompleted(time.GetCurrentDateTime()) ? Terms.Translate("monthly.title") : null;

    public void Open()
    {
        menus.HidePanel<EndlessMenuPanel>();
        panels.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Menu));
    }
}

/// <summary>The latest day of the calendar that the player has missed.</summary>
public sealed class QuoteOfAMissedDay(
    MonthlyEventAvailableProvider available, MonthlyLevelBundleProvider days, MonthlyMonths months, MonthlyDateTimeProvider time, MonthlyStorageModel storage,
    UIManager panels, PoolablePanelsPresenter menus) : IQuoteElsewhere
{
    public int Order => 30;

    public string? FindQuote() => FindDay() is { } day ? Terms.Translate($"date.{DateConstants.Months[day.Month]}", day.Day) : null;

    public void Open()
    {
        // The day is searched anew, and if none is left by now, the menu stays as it is.
        if (FindDay() is not { } day) return;
        storage.SelectDate(day);
        menus.HidePanel<EndlessMenuPanel>();
        panels.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.MissedDay));
    }

    DateTime? FindDay()
    {
        if (!available.IsAvailable()) return null;
        var first = months.First;
        // Begins with yesterday, since today belongs to QuoteOfTheDay, and goes back to the first
        // day of the first month, which is included. If that day is today, the loop does not run
        // and the result is null.
        for (var day = time.GetCurrentDateTime().Date.AddDays(-1); day >= first; day = day.AddDays(-1))
            if (!days.IsDayCompleted(day)) return day;
        return null;
    }
}
