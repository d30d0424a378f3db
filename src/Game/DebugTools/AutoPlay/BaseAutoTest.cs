using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>One step of automatic play. Each is made for one level, and runs once.</summary>
public interface IAutoTest
{
    /// <returns>True when it succeeded or had nothing to do; false ends the run.</returns>
    Task<bool> RunTest(CancellationToken token);
}

public sealed class AutoTestFactory(Container container)
{
    public T CreateAutoTest<T>() where T : BaseAutoTest => container.Create<T>();
}

/// <summary>Closes what an event shows between the result of a level and the menu.</summary>
public abstract class AfterLevelAutoTest : BaseAutoTest;

public abstract class BaseAutoTest : IAutoTest
{
    /// <summary>What comes between is looked at first. What is still the same after so long stops the run.</summary>
    const float LookSeconds = 2, PatienceSeconds = 60;

    [Inject] protected UIManager UIManager { get; private set; } = null!;

    public abstract Task<bool> RunTest(CancellationToken token);

    protected virtual void SendLog(string message) => Log.Info($"[AutoTest] {message}");

    protected virtual void SendError(string message) => Log.Error($"[AutoTest] {message}");

    /// <summary>Tells how the step has ended.</summary>
    protected bool Report(bool result, string message)
    {
        SendLog($"{message} Result: {(result ? "true" : "false")}");
        return result;
    }

    /// <summary>Ends the run, and tells why.</summary>
    protected bool Stop(string reason)
    {
        SendLog(reason);
        return false;
    }

    /// <summary>The same for a reason that is a fault of the game.</summary>
    protected bool Fail(string reason)
    {
        SendError(reason);
        return false;
    }

    protected async Task<T> WaitPanelOpen<T>(CancellationToken token) where T : AbstractUiPanel
    {
        await WaitPastPopups(() => UIManager.TryGetPanel<T>() is not null, token);
        return UIManager.TryGetPanel<T>()!;
    }

    /// <summary>Closes whatever comes between as a player would by Escape. When nothing changes for a minute, the run ends and names what is open.</summary>
    /// <param name="seconds">Only those count in which nothing is in the way.</param>
    /// <param name="closesScreens">Whoever wants to be in the menu also leaves the screens of events.</param>
    /// <returns>False when the time has run out.</returns>
    protected static async Task<bool> WaitPastPopups(Func<bool> condition, CancellationToken token, float seconds = float.PositiveInfinity, bool closesScreens = false)
    {
        var (open, same, looked, free) = ("", 0f, 0f, 0f);
        while (!condition())
        {
            // It covers everything, and the developer who reads in it takes his time.
            if (Scene.FindFirst<PellorDebugRuntime>() is { IsOpen: true })
            {
                await Wait.NextFrame(token);
                continue;
            }
            var (delta, before) = (GameHost.Current.Time.Delta, open);
            open = string.Join(", ", Scene.FindAll<AbstractUiPanel>().Select(static panel => panel.Node.Name));
            same = open == before ? same + delta : 0;
            if (same >= PatienceSeconds) throw new TimeoutException($"[AutoTest] The game doesn't go on. Open: {open}.");
            if (!Scene.FindAll<AbstractUiPanel>().Exists(panel => IsInTheWay(panel, closesScreens ? Kit.ScreenOrder : Kit.PopupOrder)))
            {
                if (free >= seconds) return false;
                (free, looked) = (free + delta, 0);
            }
            else if ((looked += delta) >= LookSeconds)
            {
                looked = 0;
                InputState.Current.Send(InputEvent.KeyDown(Key.Escape));
                await Wait.NextFrame(token);
                InputState.Current.Send(InputEvent.KeyUp(Key.Escape));
            }
            await Wait.NextFrame(token);
        }
        return true;
    }

    /// <returns>False when the time has run out.</returns>
    protected static async Task<bool> WaitWithTimeout(Func<bool> predicate, float seconds, CancellationToken token)
    {
        for (var waited = 0f; !predicate(); waited += GameHost.Current.Time.Delta)
        {
            if (waited >= seconds) return false;
            await Wait.NextFrame(token);
        }
        return true;
    }

    /// <summary>It lies there or above, and wants an answer.</summary>
    static bool IsInTheWay(AbstractUiPanel panel, int order) => panel is { State: PanelState.Show } and not BaseWinPanel && panel.m_layerOrder >= order
        && panel.Node.FindAllBelow<Button>().Exists(static button => button.IsWithinReach());
}
