/*
 * Fits the screens and widgets common to the thematic books to the kind that is played for
 * currency. Several types are empty and only bind a shared base to this event's controller, levels
 * loader and panels. The others add what differs: the wallet on the enter button, the level number
 * in the title, a tutorial card about the tokens, and a finish panel that can close a book by
 * force. The templates build the nodes and fill the wired fields that the widgets use later.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.ThematicForCurrency;

// The screens that such a book shares with all others.

public sealed class VelkPaletteThematicForCurrencyEventVisualLoader(PellorPaletteVisualConfigsContainer configs, ThematicForCurrencyEventController books)
    : VelkPaletteBaseVisualLoader(configs)
{
    /// <summary>
    /// The palette is looked up by the name of the current book, so the configs need an entry under
    /// that name.
    /// </summary>
    protected override string GetConfigId() => books.GetCurrentThematicsEventName();
}

public sealed class ThematicForCurrencyEventEnterProgressWidget : BookEventEnterProgressWidget<ThematicForCurrencyEventController>;

public sealed class ThematicForCurrencyEventEnterButtonWidget : ThematicsEventEnterButtonWidget
{
    [Wired] internal ThematicForCurrencyEnterEventCounterPresenter m_counter = null!;

    public override void Initialize(string eventName, string eventId)
    {
        base.Initialize(eventName, eventId);
        // The counter is not created here. The template's Build must have set m_counter before
        // Initialize is called.
        m_counter.Initialize();
    }
}

sealed class ThematicForCurrencyEnterButtonTemplate : Template<ThematicForCurrencyEventEnterButtonWidget>
{
    protected override Node Build(ThematicForCurrencyEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new ThematicForCurrencyEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("book"));
        tile.Add(widget.m_pellorPaletteBindersContainer = new());
        // The out argument fills the field that the widget's Initialize relies on. The counter
        // hangs under the unlocked root, so it shares that root's visibility.
        widget.m_unlockedRoot.Add(ThematicForCurrencyEnterEventCounterPresenter.Create(UiRect.Box(100, 42, -18, 32, Anchor.TopLeft), out widget.m_counter));
        return tile.Colored("accent_color");
    }
}

public sealed class ThematicForCurrencyEventProgressWidget : BaseQuoteProgressWidget
{
    [Inject] ThematicForCurrencyEventController Books { get; set; } = null!;

    /// <summary>
    /// The number comes from the controller, counted within the chapter; the level data passed in
    /// is not used.
    /// </summary>
    public override void InitializeProgress(BaseLevelData levelData) => m_progressText.SetText(GetTranslation(Books.GetCurrentLevelInChapter()));
}

public sealed class ThematicForCurrencyEventGamePanel : BookGamePanel<ThematicForCurrencyEventController>;

sealed class ThematicForCurrencyEventGamePanelTemplate : GamePanelTemplate<ThematicForCurrencyEventGamePanel, ThematicForCurrencyEventGamePlayInstaller>
{
    protected override Node Title() => Title(new ThematicForCurrencyEventProgressWidget());
}

public sealed class ThematicForCurrencyEventWinPanel
    : BookWinPanel<ThematicForCurrencyEventController, ThematicForCurrencyRemoteEventLevelsLoader, ThematicForCurrencyEventGamePanel>;

sealed class ThematicForCurrencyEventWinPanelTemplate : WinPanelTemplate<ThematicForCurrencyEventWinPanel>;

public sealed class ThematicForCurrencyEventFinishPanel : BaseBookFinishEventPanel
{
    /// <summary>
    /// Completes when the panel is taken down. CloseEvent hands its task to the finish process,
    /// which can thereby tell when the panel has gone.
    /// </summary>
    readonly TaskCompletionSource m_gone = new();

    [Inject] ThematicForCurrencyEventController Books { get; set; } = null!;
    [Inject] ThematicForCurrencyRemoteDataProvider RemoteData { get; set; } = null!;
    [Inject] ThematicForCurrencyEventForceFinishProcess FinishProcess { get; set; } = null!;

    public override void DeInitialize()
    {
        base.DeInitialize();
        // TrySetResult, unlike SetResult, does not throw if the panel is taken down a second time.
        m_gone.TrySetResult();
    }

    protected override BaseBookCloser Closer => FinishProcess;
    /// <summary>
    /// Without a forced finish for this event the first test fails and the pictures are not taken;
    /// forced is read only when it was found.
    /// </summary>
    protected override bool TakesPictures => RemoteData.TryGetForcedFinishEventData(EventName, out var forced) && forced.ClearPictures;

    protected override ThematicsEventLevelInfoData? GetBookEventData() => Books.GetEventData(EventName, EventId);

    /// <summary>
    /// The button closes the book through the same process in both cases. If the remote data names
    /// no forced finish, a default one is used that sets only ClearCache. Forget lets the call
    /// return at once, since the process is given a task that ends only after this panel does.
    /// </summary>
    protected override void CloseEvent(EventStorageData data) => FinishProcess
        .ForceFinishEvent(data, RemoteData.TryGetForcedFinishEventData(EventName, out var forced) ? forced : new() { ClearCache = true }, m_gone.Task).Forget();
}

sealed class ThematicForCurrencyEventFinishPanelTemplate : BookFinishPanelTemplate<ThematicForCurrencyEventFinishPanel>;

public sealed class ThematicForCurrencyTutorialPanel : ThematicsEventTutorialPanel;

sealed class ThematicForCurrencyTutorialPanelTemplate : BookTutorialPanelTemplate<ThematicForCurrencyTutorialPanel>
{
    protected override (string Text, Node Picture)[] FirstCards() =>
        [("sweets.how", EventKit.Word("F IR", tokenAt: 1, Kit.Icon(RewardModuleConfig.IconOf(RewardType.ThematicCurrency), UiRect.Box(96, 96, 0, 40), Color.White)))];
}
