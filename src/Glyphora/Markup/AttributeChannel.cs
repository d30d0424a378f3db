namespace Halvane;

/// <summary>
/// What all modifiers that write one attribute of a text share: the work that reads the attribute back is installed with the first of
/// them and removed with the last.
/// </summary>
abstract class AttributeChannel
{
    readonly List<BaseModifier> holders = [];
    int cycle;

    protected GlyphoraBase? glyphora;
    protected GlyphoraBuffers? buffers;

    /// <summary>Names the attribute.</summary>
    public string? Key { get; set; }

    /// <summary>The work goes by the settings of this one.</summary>
    public BaseModifier? Provider => holders is [var first, ..] ? first : null;

    public void Activate(string key, BaseModifier holder, GlyphoraBase owner, GlyphoraBuffers ownerBuffers)
    {
        if (holders.Contains(holder)) return;
        holders.Add(holder);
        if (holders.Count > 1) return;
        (Key, glyphora, buffers) = (key, owner, ownerBuffers);
        OnActivate();
    }

    public void Deactivate(BaseModifier holder)
    {
        var index = holders.IndexOf(holder);
        if (index < 0) return;
        holders.RemoveAt(index);
        if (holders.Count == 0) OnDeactivate();
        else if (index == 0) OnProviderChanged();
    }

    /// <summary>Every holder calls this when its ranges are about to be applied; only the first call of a cycle counts.</summary>
    public void BeginCycle(int applyCycle)
    {
        if (cycle == applyCycle) return;
        cycle = applyCycle;
        OnBeginCycle();
    }

    public void Release()
    {
        if (holders.Count > 0)
        {
            holders.Clear();
            OnDeactivate();
        }
        OnRelease();
        (glyphora, buffers) = (null, null);
    }

    protected abstract void OnActivate();
    protected abstract void OnDeactivate();
    protected virtual void OnRelease() { }
    protected virtual void OnProviderChanged() { }
    protected virtual void OnBeginCycle() { }
}
