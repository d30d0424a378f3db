namespace Zarnock.Engine.Composition;

// What is bound under one of these is made when its container starts, and called by that container alone.

public interface IInitializable
{
    /// <summary>Called once, when everything of the container exists and its nodes are awake.</summary>
    void Initialize();
}

public interface ITickable
{
    /// <summary>Called each frame.</summary>
    void Tick();
}

public interface ILateDisposable
{
    /// <summary>Called when the container ends, after everything else of it was disposed.</summary>
    void LateDispose();
}
