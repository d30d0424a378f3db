using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>One of the tiles that lie on the picture of a month.</summary>
public sealed class MonthlyCellView : UiComponent, IDisposable
{
    [Wired] internal Button m_button = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Node m_lockRoot = null!, m_contentRoot = null!;
    [Wired] internal Glyphora m_dayNumberText = null!, m_closedDayText = null!;
    [Wired] internal Image m_progressImage = null!;
    [Wired] internal Graphic m_progressBackground = null!, m_internalBackground = null!;
    [Wired] internal ActivitySource m_albumRewardActivity = null!;
    [Wired] internal MonthlyCellAnimationController m_animationController = null!;
    internal Colors m_availableColors = new(Kit.TealEdge, Kit.Sky, Kit.Teal.WithAlpha(0.16f)), m_selectedColors = new(Color.White, Kit.TealEdge, Kit.Teal);

    internal readonly record struct Colors(Color Progress, Color Background, Color InternalBackground);

    public event Action<MonthlyCellView>? EventOnClick;

    public CalendarCellType CalendarCellType { get; private set; }
    public LevelData? LevelData { get; private set; }
    public DateTime DateTime { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float LevelProgress { get; private set; }
    public int DayNumber => DateTime.Day;
    public string LevelId => LevelData?.GetLevelId() ?? "";
    public bool IsPlayable => CalendarCellType is CalendarCellType.Available or CalendarCellType.Selected;

    [Inject] VibrationController VibrationController { get; set; } = null!;
    [Inject(Optional = true)] IAlbumMonthlyRewardProvider? AlbumRewardProvider { get; set; }

    public void Init(LevelData levelData, DateTime date, float progress)
    {
        (LevelData, DateTime, LevelProgress) = (levelData, date, progress);
        m_progressImage.FillAmount = progress;
    }

    public void SetCalendarCellType(CalendarCellType type)
    {
        CalendarCellType = type;
        m_button.IsInteractable = m_contentRoot.ActiveSelf = IsPlayable;
        m_lockRoot.ActiveSelf = type == CalendarCellType.Blocked;
        m_canvasGroup.Alpha = type == CalendarCellType.Revealed ? 0 : 1;
        m_albumRewardActivity.SetActive(type == CalendarCellType.Blocked && AlbumRewardProvider?.GetAlbumRewardForMonthly(DateTime) is not null);
        if (type == CalendarCellType.Blocked) m_closedDayText.SetText($"{DayNumber}");
        if (!IsPlayable) return;

        var colors = type == CalendarCellType.Selected ? m_selectedColors : m_availableColors;
        m_dayNumberText.SetText($"{DayNumber}");
        m_dayNumberText.Color = m_progressImage.Color = colors.Progress;
        m_internalBackground.Color = colors.InternalBackground;

        // A ring around every day would be thirty rings to look at.
        m_progressBackground.Color = LevelProgress > 0 ? colors.Background : Color.Clear;
    }

    public Tween PlayFadeAnimation(float delay, float duration)
    {
        Tweens.Kill(this);
        return new Sequence(this).AppendPause(delay).Append(m_canvasGroup.FadeTo(0, duration));
    }

    public Tween PlayCompletedAnimation()
    {
        m_animationController.Node.ActiveSelf = true;
        return m_animationController.PlayCompletedAnimation();
    }

    /// <summary>It stands for no day any more.</summary>
    public void Dispose()
    {
        m_animationController.DeInit();
        m_animationController.Node.ActiveSelf = false;
        LevelData = null;
    }

    protected override void OnAwake() => m_button.Clicked += OnClick;

    void OnClick()
    {
        VibrationController.PlayVibration(VibrationTrigger.ButtonTap);
        EventOnClick?.Invoke(this);
    }
}
