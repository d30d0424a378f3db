using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public enum RevivePopupAction
{
    /// <summary>For a video.</summary>
    Revive = 0,
    GiveUp = 1,
    Home = 2,

    /// <summary>By a booster.</summary>
    FreeRevive = 3,
    SkipItRevive = 4,
}

public sealed class RevivePopupData(bool isRestartInclude, BaseLevelData levelData, FieldCounterController fieldCounterController, Action<RevivePopupAction>? eventReviveAction)
    : UIPanelData
{
    /// <summary>No popup follows: giving up begins the level anew.</summary>
    public bool IsRestartInclude => isRestartInclude;
    public BaseLevelData LevelData => levelData;
    public FieldCounterController FieldCounterController => fieldCounterController;
    public Action<RevivePopupAction>? EventReviveAction => eventReviveAction;

    /// <summary>What analytics call the popup.</summary>
    public string PopupId { get; init; } = "";
}

/// <summary>One of the popups that follow a defeat. It does nothing by itself, and only tells what the player answers.</summary>
public abstract class BaseLosePopup : UiPanelAnimated<RevivePopupData>, IRevivePanel, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_giveUpButton = null!;
    internal UIWidget[] m_widgets = [];
    internal string m_failScreenUiEventAction = "give_up";

    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_giveUpButton.AddListener(OnGiveUpButtonClick);
        foreach (var widget in m_widgets) widget.Initialize();
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        Tweens.Kill(this);
        foreach (var widget in m_widgets) widget.Dispose();
    }

    protected virtual void OnGiveUpButtonClick()
    {
        SendFailScreenUiEvent();
        OnPopupAction(RevivePopupAction.GiveUp);
    }

    protected virtual void SendFailScreenUiEvent() => m_analyticsProvider.SendFailScreenUiEvent(m_failScreenUiEventAction);
    protected virtual void OnPopupAction(RevivePopupAction action) => Data?.EventReviveAction?.Invoke(action);

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    /// <summary>The screen behind these popups stays dark from the first to the last, and none darkens it by itself.</summary>
    internal Node Build(Node badge, params IEnumerable<Node> parts) => Kit.BadgePopup(this, badge, parts).Undimmed();
}

/// <summary>Also shows what of the events is lost with the level.</summary>
public abstract class LosePopupWithCurrency : BaseLosePopup
{
    [Wired] internal FailStatsWidget m_failStatsWidget = null!;
    [Wired] internal LevelStakes m_stakes = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;

    /// <summary>What there is to lose, and what is said in its place to a player who loses nothing.</summary>
    internal Node? m_baseRoot, m_infinityLifeRoot;
    internal Glyphora? m_noteText;

    [Inject] readonly EnergyController m_energyController = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_failStatsWidget.Show(Data?.LevelData.GetLevelId() ?? "");
        m_stakes.Show(Data?.LevelData);
        m_currencyContainerResizer.Resize();

        var losesNothing = m_energyController.IsInfinityLife && !m_failStatsWidget.HasActiveItems && !m_stakes.HasItems;
        m_infinityLifeRoot?.ActiveSelf = losesNothing;
        m_baseRoot?.ActiveSelf = !losesNothing;
    }

    /// <summary>The lines of a popup that tell what is at stake.</summary>
    internal Node[] BuildStakes(string note) =>
    [
        m_baseRoot = Kit.Message(out m_noteText, note, size: 40),
        m_infinityLifeRoot = Kit.Message(out _, "revive.lives_are_endless", size: 40),
        RemoveLetterAfterRestartFailWidget.Create(),
        .. OutOfMistakesTemplates.Currencies(out m_failStatsWidget, out m_stakes, out m_currencyContainerResizer),
    ];
}
