using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>Every month of the calendar up to this one, the newest first, each as far uncovered as it is solved. A tap opens it.</summary>
public sealed class MonthlyEventTabWidget : BaseCollectionTabWidget
{
    /// <summary>Winter, spring, summer, autumn.</summary>
    static readonly Color[] s_seasons = [Kit.Sky, Color.Hex("D5E5CD"), Color.Hex("F4DFB9"), Color.Hex("EBD2DC")];

    internal override string EmptyText => "collection.no_months";

    [Inject] MonthlyMonths Months { get; set; } = null!;
    [Inject] MonthlyEventAvailableProvider AvailableProvider { get; set; } = null!;
    [Inject] MonthlyLevelBundleProvider BundleProvider { get; set; } = null!;
    [Inject] MonthlyEventBundleCompletedProvider CompletedProvider { get; set; } = null!;
    [Inject] MonthlyDateTimeProvider DateTimeProvider { get; set; } = null!;
    [Inject] MonthlyStorageModel StorageModel { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override IEnumerable<Node> MakeRows()
    {
        if (!AvailableProvider.IsAvailable()) return [];
        var today = DateTimeProvider.GetCurrentDateTime();
        return Months.Until(today).Where(month => month <= today).Reverse().GroupBy(month => month.Year).SelectMany(year => (Node[])
        [
            Kit.Text($"{year.Key}", 48, FontWeight.ExtraBold, rect: UiRect.Box(CollectionTiles.RowWidth, 80), alignment: HorizontalAlignment.Left),
            CollectionTiles.Grid(year.Select(Month)),
        ]);
    }

    Node Month(DateTime month)
    {
        var tile = BundleProvider.GetBundle(month.ToFileKey()) is { } bundle
            ? Month(bundle)
            : CollectionTiles.Tile(Kit.CardColor, DateConstants.Months[month.Month], Kit.Ink, "collection.tap_to_start",
                CollectionTiles.Blank("calendar", SeasonOf(month.Month), Kit.Ink.WithAlpha(0.35f)));
        var button = new Button { Transition = ControlTransition.None };
        button.Clicked += () => OnOpenMonthlyEvent(month);
        tile.Name = month.ToFileKey();
        tile.Add(button);
        return tile.Lit(36);
    }

    Node Month(MonthlyEventBundle bundle)
    {
        var (name, days) = (bundle.ShortBundleNames.ToCurrentText(), bundle.GetDaysOfMonth());
        var picture = Injected(new CollectionPictureWidget("", bundle.GetBundleIcon()));
        if (CompletedProvider.IsBundleCompleted(bundle, overrideSave: true))
        {
            var date = StorageModel.Data.TryGetCompletedBundleDateTime(bundle.BundleId, out var stored) ? stored : bundle.FirstDay.AddDays(Math.Max(days - 1, 0));
            return CollectionTiles.Tile(Kit.CardColor, name, Kit.Ink, CollectionTiles.Date(date), CollectionTiles.Picture(picture));
        }

        picture.m_tint = Color.Hex("E6E0D6");
        var solved = bundle.Levels.ConvertAll(level => SaveLevelsController.IsLevelCompleted(level.GetLevelId()));
        var note = solved.Contains(true) ? $"{solved.Count(isSolved => isSolved)}/{solved.Count}" : "collection.tap_to_start";
        return CollectionTiles.Tile(Kit.CardColor, name, Kit.Ink, note, CollectionTiles.Picture(picture), Cover(bundle, solved));
    }

    /// <summary>The calendar in small, in the colour of its season.</summary>
    static Node Cover(MonthlyEventBundle bundle, List<bool> solved)
    {
        const int Week = MonthlyCalendarBundleWidget.DaysOfWeek;
        // Patches lie over each other, or the picture would shine through between them in a small window.
        const float Cell = CollectionTiles.PictureWidth / Week, Lap = 2;
        var (start, days, weeks) = (bundle.StartColumn, bundle.GetDaysOfMonth(), bundle.Weeks);
        var margin = (CollectionTiles.PictureHeight - weeks * Cell) / 2;

        var cover = new Node("Cover", rect: UiRect.Fill()) { Patch(UiRect.Row(margin + Lap, Lap, 1, -Lap, -Lap)), Patch(UiRect.Row(margin + Lap, -Lap, 0, -Lap, -Lap)) };
        var hiddenDays = new List<Node>();
        for (var place = 0; place < weeks * Week; place++)
        {
            var isDay = place >= start && place < start + days;
            if (isDay && solved[place - start]) continue;
            var (x, y) = (place % Week * Cell, -margin - place / Week * Cell);
            cover.Add(Patch(UiRect.Box(Cell + 2 * Lap, Cell + 2 * Lap, x - Lap, y + Lap, Anchor.TopLeft)));
            if (isDay) hiddenDays.Add(Kit.Box(UiRect.Box(Cell - 4, Cell - 4, x + 2, y - 2, Anchor.TopLeft), SeasonOf((int)bundle.Month), 8));
        }
        cover.Add(hiddenDays);
        return cover;

        static Node Patch(UiRect rect) => Kit.Box(rect, Kit.CardColor);
    }

    static Color SeasonOf(int month) => s_seasons[month % 12 / 3];

    void OnOpenMonthlyEvent(DateTime month)
    {
        StorageModel.SelectDate(month);
        UIManager.HidePanel<CollectionPanel>();
        PoolablePanelsPresenter.HidePanel<EndlessMenuPanel>();
        UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Collection));
    }
}
