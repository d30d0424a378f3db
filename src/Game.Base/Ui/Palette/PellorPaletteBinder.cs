using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Palette;

/// <summary>Brings one value of a palette to something on a screen.</summary>
public abstract class PellorPaletteBinder : Component
{
    /// <summary>Applies the current palette as soon as it wakes, and not only when a container above is told to.</summary>
    internal bool m_initializeAtStart;

    [Inject(Optional = true)] IPellorPaletteModule? PaletteModule { get; set; }

    /// <summary>The palette that was applied last.</summary>
    protected VelkPaletteVisualConfig? VisualConfig { get; private set; }

    public void Initialize(VelkPaletteVisualConfig? config)
    {
        VisualConfig = config;
        SetData();
    }

    /// <summary>Applies the current palette.</summary>
    public void UpdateBinder() => Initialize(PaletteModule?.GetCurrentVisualConfig());

    protected abstract void SetData();

    protected override void OnAwake()
    {
        if (m_initializeAtStart) UpdateBinder();
    }
}

/// <summary>Hands a value over, whatever is to be done with it. What the palette lacks stays as it is.</summary>
public sealed class PaletteBinder<T>(string parameterId, Action<T> apply) : PellorPaletteBinder where T : PellorPaletteData
{
    protected override void SetData()
    {
        if (VisualConfig?.Find<T>(parameterId) is { } data) apply(data);
    }
}

public static class PaletteBinding
{
    /// <summary>Colours a graphic by the palette: <c>Kit.Box(…).Colored("ground_color")</c>. A given alpha stays.</summary>
    public static Node Colored(this Node node, string parameterId, float? alpha = null)
    {
        var graphic = node.GetComponent<Graphic>() ?? throw new ArgumentException($"{node.Name} shows nothing to colour.", nameof(node));
        node.Add(new PaletteBinder<ColorData>(parameterId, data => graphic.Color = alpha is { } a ? data.Color.WithAlpha(a) : data.Color));
        return node;
    }
}
