using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Tells that the event has begun, and of its gift.</summary>
public sealed class SolitaireStartNotificationPanel : PictureInvitationPanel;

/// <summary>A wave goes through the cards of that popup.</summary>
public sealed class SolitaireStartNotificationPanelAnimation : UIWidget
{
    const int StepNumber = 10;
    const string StepName = "first_popup";

    [Wired] internal TutorialStepEventAnalytics m_analytics = null!;
    [Wired] internal Glyphora m_giftLevelSource = null!;
    [Wired] internal Node m_giftMovementRoot = null!;
    [Wired] internal IReadOnlyList<Node> m_cardsMovementRoots = null!;
    internal string m_giftLevelLocalizationKey = "solitaire.gift_at";
    internal float m_animationDelay = 0.3f, m_cardsAnimationInterval = 0.1f;

    [Inject] SolitaireSettingsProvider DataProvider { get; set; } = null!;

    protected override void OnStart() => Initialize();

    protected override void InternalInitialization()
    {
        m_analytics.SendStartStepAnalytics(StepNumber, StepName);
        var data = DataProvider.GetSolitaireCustomData();
        m_giftMovementRoot.ActiveSelf = data.StartLevelRewards is [_, ..];
        m_giftLevelSource.SetText(Terms.Translate(m_giftLevelLocalizationKey, data.LevelNumberForGiftAtStart));
        var wave = new Sequence(this);
        foreach (var (i, card) in m_cardsMovementRoots.Append(m_giftMovementRoot).Index())
            wave.Insert(m_animationDelay + i * m_cardsAnimationInterval, card.PunchPosition(new(0, 36, 0), 0.5f, vibrato: 2));
    }

    protected override void InternalDeinitialization()
    {
        m_analytics.SendEndStepAnalytics(StepNumber, StepName);
        Tweens.Kill(this);
    }
}

sealed class SolitaireStartNotificationPanelTemplate : Template<SolitaireStartNotificationPanel>
{
    protected override Node Build(SolitaireStartNotificationPanel panel)
    {
        var fan = SolitaireEventTutorialPanelTemplate.Fan();
        var animation = new SolitaireStartNotificationPanelAnimation { m_analytics = SolitaireEventTutorialPanel.CreateAnalytics(), m_cardsMovementRoots = fan.Children };
        animation.m_giftMovementRoot = Kit.Box(UiRect.Box(520, 76, 0, -20, Anchor.Bottom), Kit.Plum, Corners.Round, Kit.ButtonText("", out animation.m_giftLevelSource, size: 36));
        var root = panel.Build(EventKit.Stage(UiRect.Box(100, 380), fan, animation.m_giftMovementRoot));
        root.Add(animation.m_analytics);
        root.Add(animation);
        return root;
    }
}
