/*
 * Fills and animates the popup that announces the event, and reports it as a tutorial step.
 * OnStart leads through Initialize to InternalInitialization, which sends the start of the step,
 * sets up the gift and starts the wave; InternalDeinitialization sends the end with the same
 * number and name and stops the wave. The wired fields must be set before that, which the template
 * does.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A wave goes through the cards of that popup.</summary>
public sealed class SolitaireStartNotificationPanelAnimation : UIWidget
{
    const int StepNumber = 10;
    const string StepName = "first_popup";

    [Wired] internal SolitaireStartNotificationPanel m_panel = null!;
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
        var data = DataProvider.GetSolitaireCustomData(m_panel.EventId);
        // A null or empty reward list hides the gift, though its text is still set and it still
        // takes the last place in the wave.
        m_giftMovementRoot.ActiveSelf = data.StartLevelRewards is [_, ..];
        m_giftLevelSource.SetText(Terms.Translate(m_giftLevelLocalizationKey, data.LevelNumberForGiftAtStart));
        var wave = new Sequence(this);
        // The starts are 0.3, 0.4, 0.5 and so on, and a punch lasts 0.5, so neighbours overlap.
        foreach (var (i, card) in m_cardsMovementRoots.Append(m_giftMovementRoot).Index())
            wave.Insert(m_animationDelay + i * m_cardsAnimationInterval, card.PunchPosition(new(0, 36, 0), 0.5f, vibrato: 2));
    }

    protected override void InternalDeinitialization()
    {
        m_analytics.SendEndStepAnalytics(StepNumber, StepName);
        Tweens.Kill(this);
    }
}
