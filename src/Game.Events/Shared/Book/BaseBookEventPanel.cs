using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>
/// The screen of an event that is a picture book. Each level that was won opens a piece of the open chapter's picture; a whole picture goes
/// into the collection, and opens the next chapter.
/// </summary>
public abstract class BaseBookEventPanel : BaseEventPanel
{
    const string TutorialStepName = "start_level";

    /// <summary>A whole picture is looked at for so long, or until the player does anything, before something lies over it.</summary>
    const float LookTime = 2.5f;

    [Wired] internal UIButtonWidget m_closeButton = null!, m_infoButton = null!;
    [Wired] internal UIButtonWidget m_nextChapterButton = null!, m_previousChapterButton = null!, m_homeButton = null!;
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal PellorPaletteBindersContainer m_pellorPaletteBindersContainer = null!;
    [Wired] internal BaseEventLevelModeWidget m_levelModeWidget = null!;
    [Wired] internal ThematicsEventBook m_thematicsEventBook = null!;
    [Wired] internal TutorialStepEventAnalytics m_tutorialStepEventAnalytics = null!;

    /// <summary>Catches every touch while the book moves on.</summary>
    [Wired] internal Node m_uiLocker = null!;

    /// <summary>Shows the way into the first level.</summary>
    [Wired] internal TutorialPointer m_tutorialLockerRoot = null!;

    internal int m_tutorialStepNumber = 4;

    readonly CompositeDisposable m_subscriptions = [];

    ThematicsEventLevelInfoData m_book = new();
    List<string> m_pictureIds = [];

    [Inject] CollectionController Collection { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] IStatisticsThematicsEventCompletedListener Statistics { get; set; } = null!;
    [Inject] IPellorPaletteModule PaletteModule { get; set; } = null!;
    [Inject(Optional = true)] IAlbumThematicEventRewardProvider? AlbumRewards { get; set; }
    [Inject] RewardApplyBehaviourFactory Behaviours { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    List<PageController> Pages => m_thematicsEventBook.PageControllers;
    EventBookFlipper Flipper => m_thematicsEventBook.EventBookFlipper;

    /// <summary>By the levels that the player has seen counted.</summary>
    int FullChapters => m_book.GetFullChaptersCount(Record.CurrentCurrency);

    int CurrentChapter => m_book.GetOpenChapter(Record.CurrentCurrency);
    bool IsEventCompleted => FullChapters == Pages.Count;
    bool IsAnimating => m_uiLocker.ActiveSelf;
    bool NeedStartTutorial => !m_eventTimerWidget.IsTimerExpired && !IsTutorialCompleted();

    public override void Tick()
    {
        if (InputState.Current.WentDown(Key.Escape) && m_thematicsEventBook.OpenPage?.IsWithinReach() != false && !IsAnimating) OnCloseButtonClicked();
    }

    public override void HidePanel(bool hideInstant)
    {
        Tweens.Kill(this);
        m_subscriptions.Clear();
        m_eventTimerWidget.OnTimerExpired -= OnTimerExpired;
        m_uiLocker.ActiveSelf = true;
        base.HidePanel(hideInstant);
    }

    /// <summary>For those who play by themselves.</summary>
    public void EmulationStartLevelClick() => m_levelModeWidget.TryStartLevel();

    /// <summary>Makes this book the one whose levels are played.</summary>
    protected abstract void SetCurrentBundle();

    protected abstract ThematicsEventLevelInfoData? GetBookEventData();
    protected abstract int GetChapterNumber();
    protected abstract void IncreaseChapterNumber();
    protected abstract bool IsTutorialCompleted();
    protected abstract void SetTutorialCompleted();

    protected override void InitializePanelElements()
    {
        UIManager.ShowPanel<MenuCountersPanel>();
        Menus.HidePanel<EndlessMenuPanel>();
        SetCurrentBundle();
        LevelModeProvider.SetCurrentLevelMode(m_levelModeWidget.LevelMode);

        m_titleText.SetText(Terms.Translate(Events.GetTitleKey(EventName)));
        m_tutorialStepEventAnalytics.SetTutorialDetails(EventName);
        m_eventTimerWidget.Initialize(Record);
        InitializeChapters();
        m_closeButton.Node.ActiveSelf = !(NeedStartTutorial && m_levelModeWidget.LevelsExists());
        m_infoButton.Node.ActiveSelf = !NeedStartTutorial;
        Listen();

        // First, since the lock of the page that opens may be about to fall.
        UpdateChaptersState();
        Flipper.SetPageImmediate(CurrentChapter);
        SendChapterStartedEvent();
        if (Record.IsProgressChanged && !IsEventCompleted) StartProgressAnimation();
    }

    /// <summary>Who has read it and left by Escape only needs to be shown the way.</summary>
    protected override bool NeedShowInfoPopup() => NeedStartTutorial && base.NeedShowInfoPopup();

    protected override bool ShowTutorialPanelCloseButton() => !NeedStartTutorial;

    protected override void TutorialPanelClosed()
    {
        m_levelModeWidget.OnStateUpdated += TryStartEnterLevelTutorial;
        TryStartEnterLevelTutorial();
    }

    protected override void OnCloseButtonClicked()
    {
        base.OnCloseButtonClicked();
        Menus.ShowPanel<EndlessMenuPanel>();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Listen()
    {
        OnClick(m_closeButton, OnCloseButtonClicked);
        OnClick(m_homeButton, OnCloseButtonClicked);
        OnClick(m_infoButton, OnInfoButtonClicked);
        OnClick(m_nextChapterButton, () => Flipper.SelectPage(Flipper.CurrentPaper + 1));
        OnClick(m_previousChapterButton, () => Flipper.SelectPage(CurrentChapter));
        Flipper.OnPageSelected += OnPageSelected;
        m_levelModeWidget.OnLevelStarted += OnPlayClicked;
        // Who can't play must be able to leave.
        m_levelModeWidget.OnStartRefused += () => m_closeButton.Node.ActiveSelf = true;
        m_eventTimerWidget.OnTimerExpired += OnTimerExpired;
        SignalBus.Listen<InAppShopShowedSignal>(m_subscriptions, OnShopShowed);
    }

    void InitializeChapters()
    {
        var palette = PaletteModule.GetVisualConfig(EventName);
        (m_book, m_pictureIds) = (GetBookEventData() ?? new(), GetRewardConfig()?.GetPictureIds() ?? []);
        m_thematicsEventBook.SetUpBook(m_book.GetChaptersCount(), palette);
        m_pellorPaletteBindersContainer.Initialize(palette);
        foreach (var (page, chapter) in Pages.Zip(m_book.ChapterList)) page.Init(chapter.Marks);
        foreach (var (page, pictureId) in Pages.Zip(m_pictureIds)) page.InitializePicture(EventName, pictureId);
    }

    /// <summary>Also makes up for what was not given because the game ended while the book moved.</summary>
    void UpdateChaptersState()
    {
        foreach (var (i, page) in Pages.Index())
        {
            page.SetProgress(m_book.GetScoreForChapter(i, Record.CurrentCurrency));
            page.UpdateState(IsEventCompleted ? PageController.BookPageState.CompletedEvent
                : i < FullChapters ? PageController.BookPageState.CompletedChapter
                : i == FullChapters ? PageController.BookPageState.InProgress
                : PageController.BookPageState.Locked);
            Flipper.MarkController.SetMarkCompleted(i, i < FullChapters);
        }
        UnlockPictures();
        if (IsEventCompleted && Pages.Count > 0) EventModule.MarkEventAsCompleted(EventId);
    }

    void UnlockPictures()
    {
        foreach (var id in m_pictureIds.Take(FullChapters).Where(id => !Collection.HasPicture(id)))
        {
            Collection.SaveCollectionPicture(new() { PictureId = id, ReceiveDate = Time.UtcNow, EventYear = Record.StartDateTime.Year });
            ApplyReward();
            ItemAnalytics.SendGetItemAnalyticsEvent("picture", id, ECostType.Free, 1, GetAnalyticsPlacement(), "");
        }
    }

    /// <summary>All is saved before anything moves.</summary>
    void StartProgressAnimation()
    {
        var chapter = CurrentChapter;
        m_uiLocker.ActiveSelf = true;
        Record.CountCurrency();
        Storage.Save();
        UnlockPictures();
        List<RewardData> packs = [];
        for (var completed = chapter; completed < FullChapters; completed++)
        {
            CompleteChapter();
            if (AlbumRewards?.GiveAlbumRewardForThematicEvent(completed, EventName) is { } pack) packs.Add(pack);
        }
        if (FullChapters > chapter && !IsEventCompleted) Pages[CurrentChapter].MarkUnlockAnimation();
        UpdatePageView();

        var sequence = new Sequence(this).AppendPause(Kit.ArriveTime)
            .Append(Pages[chapter].PlayProgressAnimation(m_book.GetScoreForChapter(chapter, Record.CurrentCurrency)));
        if (FullChapters == chapter)
        {
            sequence.Append(ProgressAnimationEnded);
            return;
        }
        sequence.Append(() => Audio.PlaySound("word").Forget())
            .Append(Pages[chapter].PlayOpenChapterAnimation())
            .Append(() => EndChapter(packs).Forget());
    }

    async Task EndChapter(List<RewardData> packs)
    {
        UpdateChaptersState();
        if (packs.Count > 0)
        {
            var end = Time.Now + LookTime;
            await Wait.Until(() => Time.Now >= end || InputState.Current.WentDownAnywhere, DestroyToken);
        }
        foreach (var pack in packs) await Behaviours.OpenPack(pack);
        ProgressAnimationEnded();
    }

    void ProgressAnimationEnded()
    {
        m_uiLocker.ActiveSelf = false;
        UpdateChaptersState();
        if (m_eventTimerWidget.IsTimerExpired) ShowExpiredPanel();
    }

    void CompleteChapter()
    {
        EventAnalytics.SendThematicsEventChapterCompletedEvent(EventId, GetChapterNumber());
        Statistics.ThematicsChapterCompleted();
        SignalBus.TryFire(new CompleteThematicsEventChapterSignal());
        IncreaseChapterNumber();
        SendChapterStartedEvent();
    }

    void SendChapterStartedEvent() => EventAnalytics.SendThematicsEventChapterStartedEvent(EventId, GetChapterNumber());

    void OnPageSelected(int index)
    {
        if (Flipper.IsLeafing) return;
        UpdatePageView();
        if (index == FullChapters && !IsEventCompleted) Pages[index].PlayUnlockAnimation();
    }

    /// <summary>Below the book stands the one thing to do from the page that is open.</summary>
    void UpdatePageView()
    {
        var page = Flipper.CurrentPaper;
        var way = IsEventCompleted ? m_homeButton : page < FullChapters ? m_nextChapterButton : page > FullChapters ? m_previousChapterButton : null;
        foreach (var button in (UIButtonWidget[])[m_homeButton, m_nextChapterButton, m_previousChapterButton]) button.Node.ActiveSelf = button == way;
        if (way is null) m_levelModeWidget.ShowWidget();
        else m_levelModeWidget.HideWidget();
        m_defaultButton = (way ?? m_levelModeWidget.m_startButtonWidget).m_targetButton;
    }

    void TryStartEnterLevelTutorial()
    {
        if (!NeedStartTutorial || !m_levelModeWidget.LevelsExists() || m_tutorialLockerRoot.Node.ActiveSelf) return;
        m_tutorialLockerRoot.Node.ActiveSelf = true;
        m_tutorialLockerRoot.Play(m_levelModeWidget.m_startButtonWidget.Node);
        m_tutorialStepEventAnalytics.SendStartStepAnalytics(m_tutorialStepNumber, TutorialStepName);
    }

    void OnPlayClicked()
    {
        if (!IsTutorialCompleted())
        {
            m_tutorialStepEventAnalytics.SendEndStepAnalytics(m_tutorialStepNumber, TutorialStepName);
            SetTutorialCompleted();
        }
        OnClosePanel(EStackablePanelCloseAction.ToMenuAndPlay);
    }

    void OnInfoButtonClicked()
    {
        Analytics.CustomEvent("tap_to_info", null, true);
        OpenInfoPopup();
    }

    void OnShopShowed() => OnClosePanel(EStackablePanelCloseAction.Close);

    void OnTimerExpired()
    {
        if (!IsAnimating) ShowExpiredPanel();
    }
}
