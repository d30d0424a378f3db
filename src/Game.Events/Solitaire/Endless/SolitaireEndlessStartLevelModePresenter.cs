/*
 * Shows the badge only if the remote switch is on and the level carries the cards tag; a null
 * level shows nothing.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEndlessStartLevelModePresenter : BaseStartLevelModePresenter
{
    [Inject] readonly SolitaireDataProvider m_dataProvider = null!;

    public override bool CanShow(BaseLevelData? levelData) => m_dataProvider.IsShowLevelModeWidget && levelData?.HasTag(SolitaireConstants.CardsTag) == true;
}
