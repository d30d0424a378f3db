using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tasks;

/// <summary>
/// What an async method of the game waits for. All of it resumes on the main thread; a cancelled wait ends, with an
/// <see cref="OperationCanceledException"/>, when it would next have been looked at. Await each of these once; <c>AsTask()</c> makes one
/// that can be kept and combined.
/// </summary>
public static class Wait
{
    /// <summary>Until the waits of the next frame, whatever point this frame is at.</summary>
    public static ValueTask NextFrame(CancellationToken token = default) => Waits.Start(FrameWaitKind.NextFrame, token);

    /// <summary>Until all of this frame is done and drawn.</summary>
    public static ValueTask EndOfFrame(CancellationToken token = default) => Waits.Start(FrameWaitKind.EndOfFrame, token);

    /// <summary>So many seconds of game time: it stands still while the game does. At least one frame.</summary>
    public static ValueTask Seconds(double seconds, CancellationToken token = default) =>
        Waits.Start(FrameWaitKind.Seconds, token, seconds);

    public static ValueTask UnscaledSeconds(double seconds, CancellationToken token = default) =>
        Waits.Start(FrameWaitKind.UnscaledSeconds, token, seconds);

    /// <summary>Until a condition holds, asked once a frame.</summary>
    public static ValueTask Until(Func<bool> condition, CancellationToken token = default) =>
        Waits.Start(FrameWaitKind.Until, token, condition: condition);

    static FrameWaits Waits => GameHost.Current.Waits;
}
