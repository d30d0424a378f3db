using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>
/// One month: its picture below a tile for each day, and one button. The day that is chosen here is the level that the mode plays; a day
/// that is solved gives its piece of the picture free.
/// </summary>
public sealed partial class MonthlyCalendarBundleWidget : UiComponent
{
    public const int DaysOfWeek = 7;

    /// <summary>Most months fit into five weeks.</summary>
    const int ShortCellsCount = 5 * DaysOfWeek;

    [Wired] internal MonthlyRewardedButtonWidget m_rewardedButton = null!;
    [Wired] internal MonthlyPlayButtonWidget m_playButton = null!;
    [Wired] internal UIButtonWidget m_menuButton = null!;
    [Wired] internal UiRect m_cellsRoot = null!;
    [Wired] internal RevealedPicture m_picture = null!;
    [Wired] internal Glyphora m_descriptionText = null!;

    /// <summary>Six weeks.</summary>
    internal MonthlyCellView[] m_monthlyCellsView = [];
    internal TweenBaseComponent[] m_showTweens = [];
    internal string m_rewardPastDayPlacement = "past_day_monthly_event";

    MonthlyEventBundle m_bundle = null!;
    MonthlyCellView? m_selectedCell;
    CancellationTokenSource? m_pictureLoad;

    public event Action? OnReturnToMenu;

    /// <summary>Those of the weeks that are shown.</summary>
    public MonthlyCellView[] CurrentMonthlyCellsView { get; private set; } = [];

    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;
    [Inject] MonthlyStorageModel StorageModel { get; set; } = null!;
    [Inject] MonthlyDateTimeProvider DateTimeProvider { get; set; } = null!;
    [Inject] MonthlyEventCurrentBundleProvider CurrentBundleProvider { get; set; } = null!;
    [Inject] MonthlyEventBundleCompletedProvider CompletedProvider { get; set; } = null!;
    [Inject] MonthlyEventLevelsConfig LevelsConfig { get; set; } = null!;
    [Inject] User User { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] EnergyStartProcessor EnergyStartProcessor { get; set; } = null!;
    [Inject] IEventPictureLoaderCore PictureLoader { get; set; } = null!;

    DateTime Today => DateTimeProvider.GetCurrentDateTime();

    /// <summary>Where the first day stands: four weeks are the middle ones of six.</summary>
    int FirstPlace => m_bundle.StartColumn + (m_bundle.Weeks == 4 ? DaysOfWeek : 0);
    bool IsShortGrid => m_bundle.Weeks == 5;
    IEnumerable<MonthlyCellView> Days => CurrentMonthlyCellsView.Skip(FirstPlace).Take(m_bundle.GetDaysOfMonth());

    public void ShowWidget()
    {
        if (LevelsConfig.MonthlyRewardedAvailable) AnalyticsProvider.SendRewardedRequestEvent(m_rewardPastDayPlacement);
        foreach (var tween in m_showTweens) tween.PlayIn();
    }

    public void SetActive(bool isActive) => Node.ActiveSelf = isActive;

    /// <param name="namedDay">The day for which the player comes, if there is one.</param>
    public void Initialize(MonthlyEventBundle bundle, DateTime? namedDay = null)
    {
        DeInitialize();
        m_bundle = bundle;
        m_rewardedButton.AddListener(OnClickRewardedButton);
        m_playButton.AddListener(OnClickStartButton);
        m_menuButton.AddListener(OnClickMenuButton);
        LoadCalendarIllustration((m_pictureLoad = new()).Token).Forget();

        LayOutDays();
        SelectFirstOpenDay(namedDay);
        ShowProgress();
    }

    public void DeInitialize()
    {
        m_rewardedButton.RemoveListener(OnClickRewardedButton);
        m_playButton.RemoveListener(OnClickStartButton);
        m_menuButton.RemoveListener(OnClickMenuButton);
        Tweens.Kill(this);
        m_pictureLoad?.Cancel();
        (m_pictureLoad, m_selectedCell) = (null, null);
        foreach (var cell in m_monthlyCellsView)
        {
            cell.EventOnClick -= OnSelectCell;
            cell.Dispose();
        }
    }

    /// <summary>Nothing of the month is left to play today.</summary>
    public bool IsAllLevelsInBundleCompleted() =>
        IsBundleCompleted() || m_bundle.FirstDay.IsSameMonth(Today) && Days.Take(Today.Day).All(cell => SaveLevelsController.IsLevelCompleted(cell.LevelId));

    /// <summary>Plays the chosen day, also one that a player would have to open by a video.</summary>
    public void EmulatePlayClick() => OnClickStartButton();

    protected override void OnDestroyed() => DeInitialize();

    bool IsBundleCompleted() => CompletedProvider.IsBundleCompleted(m_bundle, overrideSave: true);

    async Task LoadCalendarIllustration(CancellationToken token)
    {
        // Meanwhile the picture of another month must not be seen.
        m_picture.Color = Color.Clear;
        var picture = await PictureLoader.TryLoadPicture("", m_bundle.GetBundleIcon(), token);
        if (!token.IsCancellationRequested) (m_picture.Sprite, m_picture.Color) = (picture.Sprite, picture.Result ? Color.White : Kit.Track);
    }

    void LayOutDays()
    {
        CurrentMonthlyCellsView = IsShortGrid ? m_monthlyCellsView[..ShortCellsCount] : m_monthlyCellsView;
        m_cellsRoot.AnchoredPosition = new(0, IsShortGrid ? -m_monthlyCellsView[0].Rect.Height / 2 : 0);
        foreach (var (index, cell) in m_monthlyCellsView.Index()) cell.Node.ActiveSelf = index < CurrentMonthlyCellsView.Length;

        foreach (var (index, cell) in Days.Index())
        {
            var levelId = m_bundle.Levels[index].GetLevelId();
            var progress = SaveLevelsController.IsLevelCompleted(levelId) ? 1 : SaveLevelsController.GetSaveLevelData(levelId)?.GetLevelProgress() ?? 0;
            cell.Init(m_bundle.Levels[index], m_bundle.FirstDay.AddDays(index), progress);
            cell.EventOnClick += OnSelectCell;
        }
        UpdateCellTypes();
    }

    void UpdateCellTypes()
    {
        foreach (var cell in CurrentMonthlyCellsView)
        {
            cell.SetCalendarCellType(cell.LevelData is null ? CalendarCellType.None
                : cell.DateTime > Today ? CalendarCellType.Blocked
                : cell.LevelProgress >= 0.9999f ? CalendarCellType.Revealed
                : cell == m_selectedCell ? CalendarCellType.Selected
                : CalendarCellType.Available);
        }
    }

    /// <summary>Today comes before the days that were missed.</summary>
    void SelectFirstOpenDay(DateTime? namedDay)
    {
        var preferred = namedDay?.IsSameMonth(m_bundle.FirstDay) == true ? namedDay.Value.Day
            : m_bundle.FirstDay == CurrentBundleProvider.GetCurrentMonth() ? Today.Day : 1;
        if (Days.Where(cell => cell.IsPlayable).MaxBy(cell => cell.DayNumber == preferred) is { } day)
        {
            OnSelectCell(day);
            return;
        }
        StorageModel.Data.LastSelectedLevelIndex = -2;
        StorageModel.Save();
    }

    void OnSelectCell(MonthlyCellView cell)
    {
        m_selectedCell = cell;
        SaveSelection(cell);
        UpdateCellTypes();
        UpdateButtonsState();
    }

    void SaveSelection(MonthlyCellView cell)
    {
        var levels = User.Data.LevelsData;
        levels.BundlesProgress.TryAdd(m_bundle.BundleId, new() { BundleId = m_bundle.BundleId });
        levels.CurrentLevelsBundle.Value = m_bundle.BundleId;
        (levels.Current.CurrentLevelIndex.Value, levels.Current.CurrentLevelNumber) = (cell.DayNumber - 1, cell.DayNumber);
        User.Save();

        StorageModel.Data.LastSelectedBundleId = m_bundle.BundleId;
        StorageModel.SetLastSelectedLevelData(cell.DateTime);
        StorageModel.SelectDate(cell.DateTime);
    }

    /// <summary>One of the three is seen: with no day to play, the way back.</summary>
    void UpdateButtonsState()
    {
        var day = IsAllLevelsInBundleCompleted() ? null : m_selectedCell;
        var button = day is null ? null : NeedsVideo(day) ? m_rewardedButton : (MonthlyDayButtonWidget)m_playButton;
        m_rewardedButton.Node.ActiveSelf = button == m_rewardedButton;
        m_playButton.Node.ActiveSelf = button == m_playButton;
        m_menuButton.Node.ActiveSelf = button is null;
        button?.SetInteractable(true);
        button?.UpdateView(day!);
    }

    /// <summary>Only a day that was missed: one that was begun may be finished after its midnight.</summary>
    bool NeedsVideo(MonthlyCellView day) => LevelsConfig.MonthlyRewardedAvailable && day.DateTime < Today
        && SaveLevelsController.GetSaveLevelData(day.LevelId) is not { LevelStarted: true }
        && !StorageModel.Data.HasRewardTimeStamp(TimeExtensions.GetTimestampFromDate(day.DateTime));

    void OnClickStartButton()
    {
        if (m_selectedCell is not { } cell) return;
        SaveSelection(cell);
        m_playButton.SetInteractable(false);
        StartLevelManager.TryStartLevel(ELevelMode.MonthlyEvent, EInterstitialShowPlacement.StartLevel, OnStartLevel);
    }

    void OnClickRewardedButton()
    {
        if (m_selectedCell is { } cell) OpenForVideo(cell).Forget();
    }

    async Task OpenForVideo(MonthlyCellView cell)
    {
        // Nobody reads a notice for a level that they then can't enter.
        m_rewardedButton.SetInteractable(false);
        var hasLife = await EnergyStartProcessor.TryGetLife();
        if (IsDestroyed) return;
        m_rewardedButton.SetInteractable(true);
        if (!hasLife) return;
        var day = cell.DateTime;
        if (!await AdsModule.RewardedAdsModule.Watch(m_rewardPastDayPlacement)) return;

        // The day is paid for, wherever the player has gone meanwhile.
        StorageModel.Data.SetRewardTimestamp(TimeExtensions.GetTimestampFromDate(day));
        StorageModel.Save();
        if (m_selectedCell?.DateTime != day) return;
        SaveSelection(cell);
        StartLevelManager.TryStartLevel(ELevelMode.MonthlyEvent, EInterstitialShowPlacement.StartLevel, OnStartLevel, skipInterstitial: true);
    }

    void OnStartLevel(bool isStarted)
    {
        if (!isStarted)
        {
            UpdateButtonsState();
            return;
        }
        foreach (var cell in CurrentMonthlyCellsView) cell.EventOnClick -= OnSelectCell;
        UIManager.HidePanel<MonthlyEventPanel>();
    }

    void OnClickMenuButton() => OnReturnToMenu?.Invoke();
}
