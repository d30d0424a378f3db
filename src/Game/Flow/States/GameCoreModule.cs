using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>Shows how a level went.</summary>
public interface IGameCore
{
    void ShowResult(SessionArgs session);
}

/// <summary>The game's way from its menu through a level and back. It begins behind the loading screen, before the module is shown.</summary>
public class GameCoreModule : Module, IGameCore, IModuleLoadingWaiter
{
    [Wired] internal LevelLoader m_levelLoader = null!;
    [Wired] internal RemoteLevelLoader m_puzzleLevelLoader = null!;

    [Inject] readonly ILoadingState m_loadingState = null!;
    [Inject] readonly IResultScreenController m_resultScreenController = null!;
    [Inject] readonly LevelsParser m_levelsParser = null!;

    /// <summary>Asked before anything is injected.</summary>
    static bool IsRemote => GameSettings.Get<GameCoreConfig>().GameCoreMode == GameCoreMode.Remote;

    public bool NeedWaitLoadingScreen() => !m_loadingState.IsComplete;

    public void ShowResult(SessionArgs session) => m_resultScreenController.Show(Container, session);

    protected override void OnBindingBase()
    {
        Container.Bind<ILevelLoader>().From(IsRemote ? m_puzzleLevelLoader : m_levelLoader);
        if (IsRemote) Container.BindAll<RemoteLevelsProvider>();
        else Container.BindAll<LevelsProvider>();
    }

    protected override void OnInit()
    {
        base.OnInit();
        m_levelsParser.ParseLevels(IsRemote);
    }
}
