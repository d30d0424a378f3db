/*
 * Ties the quote choice mode to the shared play, win and progress screens. The templates at the
 * end build the two panels; the play screen's template also names QuoteChoiceGameplayInstaller and
 * puts the progress widget in the title. Both panels lead back to the event panel under the
 * running event's id. The play screen is hidden either by its own level exit or by the win panel.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>The screen of a saying that the reels have chosen. The way out leads back to them.</summary>
public sealed class QuoteChoiceEventGamePanel : BaseGamePanel
{
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] QuoteChoiceLifetimeController Lifetime { get; set; } = null!;
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;

    protected override ELevelMode GetLevelMode() => ELevelMode.QuoteChoice;
    protected override void ShowMenu() => Panels.ShowEventPanel(QuoteChoiceConstants.EventName, Lifetime.EventId);

    protected override void IncreaseAttemptsCount()
    {
        // Counted and saved at once, so an attempt stays counted even if the game is closed in the
        // middle of the level.
        Storage.Data.ProgressData.AttemptsCount++;
        Storage.Save();
    }

    protected override void OnLevelExit()
    {
        base.OnLevelExit();
        UIManager.HidePanel<QuoteChoiceEventGamePanel>();
    }
}

public sealed class QuoteChoiceEventWinPanel : EndlessWinPanel
{
    public override ELevelMode LevelMode => ELevelMode.QuoteChoice;

    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] QuoteChoiceLifetimeController Lifetime { get; set; } = null!;

    protected override void ShowMenuScreen() => Panels.ShowEventPanel(QuoteChoiceConstants.EventName, Lifetime.EventId);
    protected override void HideGamePanel() => UIManager.HidePanel<QuoteChoiceEventGamePanel>();
}

/// <summary>Such a level goes by the name of its theme.</summary>
public sealed class QuoteChoiceResultProgressWidget : BaseQuoteProgressWidget
{
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;
    [Inject] QuoteChoiceEventBundleProvider Bundles { get; set; } = null!;

    /// <summary>
    /// The level data isn't used: the theme is looked up by the stored BundleId, and a bundle that
    /// isn't found leaves the text empty.
    /// </summary>
    public override void InitializeProgress(BaseLevelData levelData) =>
        m_progressText.SetText(Bundles.GetBundle(Storage.CurrentLevelData.BundleId)?.ThemeName ?? "");
}

sealed class QuoteChoiceEventGamePanelTemplate : GamePanelTemplate<QuoteChoiceEventGamePanel, QuoteChoiceGameplayInstaller>
{
    protected override Node Title() => Title(new QuoteChoiceResultProgressWidget());
}

sealed class QuoteChoiceEventWinPanelTemplate : CurrencyWinPanelTemplate<QuoteChoiceEventWinPanel>;
