/*
 * Waits once for RudderStack to initialize; if that fails, the work goes on in the background.
 * Execute returns true in both cases, so a failed first try is not reported to its caller.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

sealed class RudderStackWaiter(RudderStackIniter initer) : AbstractWaiter
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.RudderStack);

    public override int Order => -72;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (!await initer.TryInitializeAsync(token))
        {
            m_logger.LogWarning("Initialize failed. Will try to initialize in background");
            // Started without being awaited, so Execute ends while this is still running; the
            // token is not handed on to it.
            initer.InitializeBackground().Forget();
        }
        m_logger.Log("RudderStack waiter completed");
        return true;
    }
}
