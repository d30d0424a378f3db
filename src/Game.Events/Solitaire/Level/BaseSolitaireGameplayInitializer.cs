using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Sets a level up with cards in the place of keys.</summary>
public abstract class BaseSolitaireGameplayInitializer : BaseGameplayInitializer
{
    [Inject] readonly BaseSolitaireHintsInitializer m_hintsInitializer = null!;
    [Inject] readonly SolitaireAnalyticsController m_solitaireAnalyticsController = null!;

    public override async Task Init(BaseLevelData levelData, Action? complete = null, bool autoselectCell = true)
    {
        await base.Init(levelData, complete, autoselectCell);
        m_hintsInitializer.Initialize();
        m_solitaireAnalyticsController.Initialize();
    }

    public override void DeInit()
    {
        // First: a hint that waits still has its hands on the cards.
        m_hintsInitializer.DeInitialize();
        m_solitaireAnalyticsController.DeInitialize();
        base.DeInit();
    }

    public override async Task InitializeField(BaseLevelData levelData, bool isCompletedStage)
    {
        await base.InitializeField(levelData, isCompletedStage);
        // A save counts signs as cells that are never completed.
        SolitaireSaveCorrection.CorrectSave(SaveLevelData, levelData.GetSymbolsList().Select(symbol => symbol.Encrypted ? symbol.Symbol : ""));
    }
}

public sealed class SolitaireEndlessGameplayInitializer : BaseSolitaireGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.SolitaireEndless;
}
