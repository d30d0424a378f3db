using Zarnock.Engine;

namespace Halvane;

/// <summary>Watches some values of a text for a <see cref="GlyphoraAnimationBridge"/>.</summary>
public abstract class AnimationHandler
{
    public GlyphoraBase? Host { get; private set; }

    public void Bind(GlyphoraBase? component)
    {
        if (EngineObject.Exists(Host = component)) OnBind(component!);
    }

    public void Unbind()
    {
        OnUnbind();
        Host = null;
    }

    public void Diff()
    {
        if (EngineObject.Exists(Host)) OnDiff(Host);
    }

    /// <summary>Notes the values as they are.</summary>
    protected abstract void OnBind(GlyphoraBase host);
    protected virtual void OnUnbind() { }

    /// <summary>Tells the text of those that are different now.</summary>
    protected abstract void OnDiff(GlyphoraBase host);
}
