using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>Turns the pages of the calendar, from its first month to the present one. A month that is not on the device is offered for download.</summary>
public sealed class MonthlyCalendarController : UiComponent
{
    [Wired] internal MonthlyCalendarHeaderWidget m_headerWidget = null!;
    [Wired] internal MonthlyCalendarBundleWidget m_bundleWidget = null!;
    [Wired] internal MonthlyCalendarDownloadWidget m_downloadWidget = null!;
    [Wired] internal SwipeDetectorWidget m_swipeDetector = null!;

    DateTime m_firstMonth, m_lastMonth;
    DateTime? m_namedDay;

    public event Action OnReturnToMenu { add => m_bundleWidget.OnReturnToMenu += value; remove => m_bundleWidget.OnReturnToMenu -= value; }

    /// <summary>Its first day.</summary>
    public DateTime ShownMonth { get; private set; }

    [Inject] MonthlyDateTimeProvider DateTimeProvider { get; set; } = null!;
    [Inject] MonthlyEventCurrentBundleProvider CurrentBundleProvider { get; set; } = null!;
    [Inject] MonthlyEventBundleLoaderProvider BundleLoaderProvider { get; set; } = null!;
    [Inject] MonthlyStorageModel StorageModel { get; set; } = null!;
    [Inject] MonthlyMonths Months { get; set; } = null!;

    bool IsMonthLoaded => m_bundleWidget.Node.ActiveSelf;

    public void Init(EMonthlyOpenState openState)
    {
        m_lastMonth = CurrentBundleProvider.GetCurrentMonth();
        m_firstMonth = Months.First;

        Terms.Changed.Add(LoadMonthly);
        m_downloadWidget.OnDownloadBundleCompleted += LoadMonthly;
        m_headerWidget.m_nextButton.AddListener(LoadNextMonthly);
        m_headerWidget.m_previousButton.AddListener(LoadPreviousMonthly);
        m_swipeDetector.OnSwipe += TurnPage;

        InitStorageData();
        if (openState == EMonthlyOpenState.Menu) StorageModel.SelectDate(m_lastMonth);
        m_namedDay = openState == EMonthlyOpenState.MissedDay ? StorageModel.Data.LastSelectedBundle : null;
        ShowMonth(StorageModel.Data.LastSelectedBundle);
        m_bundleWidget.ShowWidget();
    }

    public void DeInit()
    {
        Terms.Changed.Remove(LoadMonthly);
        m_downloadWidget.OnDownloadBundleCompleted -= LoadMonthly;
        m_headerWidget.m_nextButton.RemoveListener(LoadNextMonthly);
        m_headerWidget.m_previousButton.RemoveListener(LoadPreviousMonthly);
        m_swipeDetector.OnSwipe -= TurnPage;
        m_downloadWidget.DeInitialize();
        m_bundleWidget.DeInitialize();
    }

    /// <summary>Another day has come, and may bring another month. Whoever looks at an older one goes on looking at it.</summary>
    public void ShowNewDay()
    {
        var isPresent = ShownMonth == m_lastMonth;
        m_lastMonth = CurrentBundleProvider.GetCurrentMonth();
        ShowMonth(isPresent ? m_lastMonth : ShownMonth);
    }

    public void LoadNextMonthly() => ShowMonth(ShownMonth.AddMonths(1));

    public void LoadPreviousMonthly() => ShowMonth(ShownMonth.AddMonths(-1));

    public bool IsAllLevelsInBundleCompleted() => IsMonthLoaded && m_bundleWidget.IsAllLevelsInBundleCompleted();

    public void EmulatePlayClick()
    {
        if (IsMonthLoaded) m_bundleWidget.EmulatePlayClick();
    }

    /// <summary>A page that is pushed to the left makes room for the next, if there is one.</summary>
    void TurnPage(SwipeDirection direction)
    {
        if (direction == SwipeDirection.Left && m_headerWidget.m_nextButton.IsActiveAndEnabled) LoadNextMonthly();
        if (direction == SwipeDirection.Right && m_headerWidget.m_previousButton.IsActiveAndEnabled) LoadPreviousMonthly();
    }

    void LoadMonthly() => ShowMonth(ShownMonth);

    void ShowMonth(DateTime date)
    {
        ShownMonth = TimeExtensions.GetClampedDate(m_firstMonth, m_lastMonth, date).StartOfMonth();
        var bundle = BundleLoaderProvider.GetLoadedBundle(ShownMonth.ToFileKey());
        m_downloadWidget.DeInitialize();
        m_bundleWidget.DeInitialize();
        m_downloadWidget.SetActive(bundle is null);
        m_bundleWidget.SetActive(bundle is not null);
        if (bundle is null) m_downloadWidget.Initialize(ShownMonth.ToFileKey());
        else m_bundleWidget.Initialize(bundle, m_namedDay);

        var name = Terms.Translate(DateConstants.Months[ShownMonth.Month]).ToUpperInvariant();
        m_headerWidget.InitMonthText(ShownMonth.IsSameYear(DateTimeProvider.Now) ? name : $"{name} {ShownMonth.Year}");
        m_headerWidget.InitBundleText(bundle?.BundleNames.ToCurrentText() ?? "");
        m_headerWidget.SetPreviousButtonActive(ShownMonth > m_firstMonth);
        m_headerWidget.SetNextButtonActive(ShownMonth < m_lastMonth);
    }

    void InitStorageData()
    {
        if (StorageModel.Data is not { CurrentSelectedDay: -1, CurrentSelectedMonth: -1, CurrentSelectedYear: -1 } storage) return;
        (storage.CurrentSelectedYear, storage.CurrentSelectedMonth, storage.CurrentSelectedDay) = m_lastMonth;
        StorageModel.Save();
    }
}
