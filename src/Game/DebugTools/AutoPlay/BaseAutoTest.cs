using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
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

public abstract class BaseAutoTest : IAutoTest
{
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

    /// <summary>The same for an end that shows a fault of the game.</summary>
    protected bool Fail(string message)
    {
        SendError($"{message} Result: false");
        return false;
    }

    /// <summary>For as long as it takes.</summary>
    protected async Task<T> WaitPanelOpen<T>(CancellationToken token) where T : AbstractUiPanel
    {
        await Wait.Until(() => UIManager.TryGetPanel<T>() is not null, token);
        return UIManager.TryGetPanel<T>()!;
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
}
