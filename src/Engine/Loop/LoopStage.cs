namespace Zarnock.Engine.Loop;

/// <summary>One step of a frame: a type that names it, what it does, and the steps inside it, which run after its own callback.</summary>
public sealed class LoopStage(Type type, Action? callback = null, params LoopStage[] children)
{
    public Type Type { get; } = type;
    public Action? Callback { get; } = callback;
    public LoopStage[] Children { get; set; } = children;

    /// <summary>When set, the stage runs again and again for as long as this answers true, which may be not at all.</summary>
    public Func<bool>? RunsWhile { get; init; }

    public LoopStage Copy() => new(Type, Callback, Array.ConvertAll(Children, c => c.Copy())) { RunsWhile = RunsWhile };

    internal void Run()
    {
        if (RunsWhile is null) RunOnce();
        else while (RunsWhile()) RunOnce();
    }

    void RunOnce()
    {
        try
        {
            Callback?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e, Type);
        }
        foreach (var child in Children) child.Run();
    }
}
