/*
 * Keeps the reactive library's callbacks in a frame list; each run passes them the frame number
 * and drops those whose MoveNext answers false.
 */
using R3;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tasks;

/// <summary>Gives the reactive library its frames.</summary>
sealed class FrameObservers(GameTime time) : FrameProvider
{
    readonly FrameList<IFrameRunnerWorkItem> m_items = new(item => item.MoveNext(time.Frame));

    public override long GetFrameCount() => time.Frame;
    public override void Register(IFrameRunnerWorkItem callback) => m_items.Add(callback);

    public void Run() => m_items.Run();
}
