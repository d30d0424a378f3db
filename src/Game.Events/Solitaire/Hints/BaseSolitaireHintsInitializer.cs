using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The two hints of the table. The modes differ in where their counts are kept.</summary>
public abstract class BaseSolitaireHintsInitializer(
    BaseSolitaireSolveLetterFromHandHintController solveLetterFromHandHint, BaseSolitaireDeckUndoHintController deckUndoHint) : Component
{
    internal readonly BaseSolitaireSolveLetterFromHandHintController m_solveLetterFromHandHint = solveLetterFromHandHint;
    internal readonly BaseSolitaireDeckUndoHintController m_deckUndoHint = deckUndoHint;
    [Wired] internal SolitaireSelectCardFromHandHintView m_solveLetterFromHandHintView = null!;
    [Wired] internal SolitaireDeckUndoHintView m_deckUndoHintView = null!;

    protected abstract ISolitaireHintsModel HintsModel { get; }

    public void Initialize()
    {
        m_solveLetterFromHandHint.Initialize(HintsModel, m_solveLetterFromHandHintView);
        m_deckUndoHint.Initialize(HintsModel, m_deckUndoHintView);
    }

    public void DeInitialize()
    {
        m_solveLetterFromHandHint.DeInitialize();
        m_deckUndoHint.DeInitialize();
    }
}

public sealed class SolitaireHintsInitializer()
    : BaseSolitaireHintsInitializer(new SolitaireSolveLetterFromHandHintController(), new SolitaireDeckUndoHintController())
{
    [Inject] readonly SolitaireEventStorageModel m_storageModel = null!;

    protected override ISolitaireHintsModel HintsModel => m_storageModel;
}

public sealed class SolitaireEndlessHintsInitializer()
    : BaseSolitaireHintsInitializer(new SolitaireEndlessSolveLetterFromHandHintController(), new SolitaireEndlessDeckUndoHintController())
{
    [Inject] readonly SolitaireEndlessDataModel m_storageModel = null!;

    protected override ISolitaireHintsModel HintsModel => m_storageModel;
}
