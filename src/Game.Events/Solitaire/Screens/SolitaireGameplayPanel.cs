using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The screen of the event's levels. Before the very first, the cards are explained.</summary>
public sealed class SolitaireGameplayPanel : BookGamePanel<SolitaireEventController>
{
    const int InfoStepNumber = 50;
    const string InfoStepName = "tutorial_in_level";

    [Wired] internal TutorialStepEventAnalytics m_tutorialAnalytics = null!;

    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;
    [Inject] SolitaireInfoPanelController InfoPanel { get; set; } = null!;

    protected override async Task ShowLevelPreviews(BaseLevelData levelData, ELevelPreviewTrigger trigger)
    {
        if (!Storage.Data.IsInfoPanelShown)
        {
            m_tutorialAnalytics.SendStartStepAnalytics(InfoStepNumber, InfoStepName);
            var closed = new TaskCompletionSource();
            InfoPanel.ShowTutorial(forceShow: false, closed.SetResult);
            await closed.Task.WaitAsync(DestroyToken);
            m_tutorialAnalytics.SendEndStepAnalytics(InfoStepNumber, InfoStepName);
        }
        await base.ShowLevelPreviews(levelData, trigger);
    }
}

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
        root.Add(panel.m_tutorialAnalytics = SolitaireEventTutorialPanel.CreateAnalytics());
        return root;
    }

    protected override Node Title() => Title(new SolitaireEventProgressWidget());

    protected override AbstractKeyboardController Keyboard(SolitaireEventGameplayInstaller installer) => SolitaireTableTemplate.Create(
        installer.m_solitaireHintsInitializer = new SolitaireHintsInitializer(), SolitaireTableTemplate.Streak(installer.m_streakController = new()));
}
