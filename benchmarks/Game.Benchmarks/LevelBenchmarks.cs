using Zarnock.Engine.Input;
using Zarnock.Player;

namespace Zarnock.Game.Benchmarks;

/// <summary>The real game in its first level, without a window: the processor's share of what a player waits for.</summary>
public class LevelBenchmarks
{
    DirectoryInfo m_saves = null!;
    PlayedGame m_game = null!;

    [GlobalSetup]
    public void Start()
    {
        m_saves = Directory.CreateTempSubdirectory();
        m_game = new PlayedGame(m_saves.FullName);
        m_game.WaitForMenu();
        m_game.StartLevel();
        m_game.Wait(2);
    }

    [GlobalCleanup]
    public void End()
    {
        m_game.Dispose();
        m_saves.Delete(recursive: true);
    }

    /// <summary>No time passes, or the level's clock would be saved and the hand would come to point at the hint.</summary>
    [Benchmark]
    public void RestingFrame() => m_game.Host.Step(0);

    /// <summary>All frames from the back key to the first key that can be pressed again.</summary>
    [Benchmark]
    public void ToTheMenuAndBack()
    {
        m_game.Press(Key.Escape);
        m_game.WaitForMenu();
        m_game.StartLevel();
    }
}
