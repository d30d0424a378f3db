namespace Zarnock.Engine.Scenes;

/// <summary>What a <see cref="Component"/> may do in every frame. Apart from it, so that it can tell whether a class does.</summary>
public abstract class FrameBehaviour : EngineObject
{
    private protected FrameBehaviour() { }

    protected virtual void OnFixedUpdate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
}
