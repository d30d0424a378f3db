using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Offers;

/// <summary>One of the few views that a reel moves in a circle.</summary>
public abstract class BaseSpinElementItem<TData> : UiComponent where TData : class
{
    public TData? CurrentData { get; private set; }
    /// <summary>Its place in the reel. It keeps rising when the data begin again.</summary>
    public int Index { get; private set; }

    public void Initialize(TData? data, int index)
    {
        (CurrentData, Index) = (data, index);
        SetData(data);
    }

    protected abstract void SetData(TData? data);
}
