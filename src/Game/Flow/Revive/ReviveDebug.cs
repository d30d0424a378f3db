using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Flow;

sealed class ReviveDebugController(Container container) : BaseModuleDebugController<ReviveDebug>(container);

sealed class ReviveDebug : BaseModuleDebug
{
    [Inject] readonly ReviveRemoteConfig m_remoteConfig = null!;
    [Inject] readonly GameModel m_gameModel = null!;

    [Category("Revive")]
    public bool UseHonestRevive
    {
        get => m_remoteConfig.ReviveRemoteData.UseHonestRevive;
        set
        {
            m_remoteConfig.ReviveRemoteData.UseHonestRevive = value;
            OnPropertyChanged();
        }
    }

    [Category("Revive")]
    public void ResetTimer()
    {
        m_gameModel.ResetReviveTimer();
        m_gameModel.Save();
    }
}
