using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>Warns unless the player has lately turned down one offer after another.</summary>
public sealed class RemoveAllCharactersReviveWithTimerCondition(GameModel gameModel, ReviveRemoteConfig remoteConfig, RemoveLetterAfterRestartDataProvider provider)
    : LoseProgressPopupCondition
{
    public override bool CheckPopupCanShowed() =>
        ReviveWithTimerCondition.IsCooldownCompleted(gameModel, remoteConfig) && provider.IsNeedRemoveCharactersOnLevel(LevelDataProvider.CurrentData);
}
