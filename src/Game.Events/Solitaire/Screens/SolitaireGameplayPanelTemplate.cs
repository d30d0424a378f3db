/*
 * Puts the game screen of the card levels together. The abstract template brings in the letter
 * hint for cards and can serve any panel whose installer is a solitaire one. The concrete template
 * adds the analytics, the progress title and a card table where other levels have a keyboard.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventProgressWidget : BaseQuoteProgressWidget
{
    [Inject] SolitaireEventController Books { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData) => m_progressText.SetText(GetTranslation(Books.GetCurrentLevelInChapter()));
}

abstract class SolitaireGamePanelTemplate<TPanel, TInstaller> : GamePanelTemplate<TPanel, TInstaller>
    where TPanel : BaseGamePanel, new() where TInstaller : BaseSolitaireGameplayInstaller, new()
{
    protected override SelectLetterHintBehaviour LetterHint() => new SolitaireSelectLetterHintBehaviour();
}

sealed class SolitaireGameplayPanelTemplate : SolitaireGamePanelTemplate<SolitaireGameplayPanel, SolitaireEventGameplayInstaller>
{
    protected override Node Build(SolitaireGameplayPanel panel)
    {
        var root = base.Build(panel);
        // Shares its type and details with the event's tutorial, so that the rules are reported as
        // a step of the same way.
        root.Add(panel.m_tutorialAnalytics = SolitaireEventTutorialPanel.CreateAnalytics());
        return root;
    }

    protected override Node Title() => Title(new SolitaireEventProgressWidget());

    /// <summary>
    /// The installer's fields are filled while the arguments are evaluated, so the table and the
    /// installer hold the same objects.
    /// </summary>
    protected override AbstractKeyboardController Keyboard(SolitaireEventGameplayInstaller installer) => SolitaireTableTemplate.Create(
        installer.m_solitaireHintsInitializer = new SolitaireHintsInitializer(), SolitaireTableTemplate.Streak(installer.m_streakController = new()));
}
