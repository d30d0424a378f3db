using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventStartBehaviour(SolitaireEventBundleLoaderController bundles, SolitaireEventController books)
    : BaseBookStartBehaviour(bundles, books);
