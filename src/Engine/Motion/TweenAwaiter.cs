using System.Runtime.CompilerServices;

namespace Zarnock.Engine.Motion;

/// <summary>What the compiler asks of a tween that is awaited.</summary>
public readonly struct TweenAwaiter(Tween tween) : ICriticalNotifyCompletion
{
    public bool IsCompleted => tween.IsOver || tween.IsComplete;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => tween.AddWaiting(continuation);
    public void UnsafeOnCompleted(Action continuation) => tween.AddWaiting(continuation);
}
