using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEndlessStartLevelModePresenter : BaseStartLevelModePresenter
{
    [Inject] readonly SolitaireDataProvider m_dataProvider = null!;

    public override bool CanShow(BaseLevelData? levelData)
    {
        if (levelData?.GetCurrentLevelVariant() is not { } variant || !m_dataProvider.IsShowLevelModeWidget) return false;
        // Its tags are known only once it was read.
        if (variant.TagDataDictionary.Count == 0) variant.ParseLevel();
        return levelData.HasTag(SolitaireConstants.CardsTag);
    }
}
