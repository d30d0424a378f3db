using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

static class CardTable
{
    /// <summary>That of the level on the screen, if it has one.</summary>
    public static SolitaireDeckController? Deck => Scene.FindFirst<SolitaireDeckController>() is { IsInitialized: true } deck ? deck : null;
}

public sealed class SolitaireTutorialFreezeDeckStage : InstantTutorialStage
{
    internal bool m_isFreeze;

    protected override void Apply() => CardTable.Deck?.SetInteractableKeysSymbol(!m_isFreeze);
}

/// <summary>From now on a hand points at the deck when the player seems to be stuck.</summary>
public sealed class SolitaireTutorialDeckClickStage : InstantTutorialStage
{
    protected override void Apply() => CardTable.Deck?.StackTutorialPresenter.Present();
}
