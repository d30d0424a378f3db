namespace Zarnock.Engine.Assets;

/// <summary>
/// An asset that is plain data with a life: filled first, by a file or by code, then enabled, and disabled before it ends.
/// </summary>
public abstract class DataAsset(string name = "") : EngineObject(name)
{
    public bool IsEnabled { get; private set; }

    /// <summary>Called by whoever filled the asset, once its fields are as they should be.</summary>
    public void Enable()
    {
        if (IsEnabled || IsDestroyed) return;
        IsEnabled = true;
        OnEnabled();
    }

    public void Disable()
    {
        if (!IsEnabled) return;
        IsEnabled = false;
        OnDisabled();
    }

    protected virtual void OnEnabled() { }
    protected virtual void OnDisabled() { }

    private protected override void End()
    {
        Disable();
        base.End();
    }
}
