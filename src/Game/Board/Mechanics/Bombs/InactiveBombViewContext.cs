using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>The parts of one look of a bomb, and how they were before anything moved them.</summary>
public class InactiveBombViewContext
{
    readonly Dictionary<Node, Vector3> m_savedScales = [];
    readonly Dictionary<Graphic, Color> m_savedColors = [];
    readonly Dictionary<Node, bool> m_savedShown = [];

    public bool ShowOnStart { get; init; }
    public required UiRect Root { get; init; }

    /// <summary>The body, with all below but the frame.</summary>
    public required UiRect AlarmRoot { get; init; }

    /// <summary>Lies over the whole cell.</summary>
    public required Graphic FrameSource { get; init; }

    /// <summary>Its colour tells that the cell is selected.</summary>
    public required Graphic AlarmShadowSource { get; init; }
    public required Graphic AlarmIconSource { get; init; }
    public required Graphic InnerCircleSource { get; init; }

    /// <summary>The tick of a defused bomb.</summary>
    public required Graphic DoneIconSource { get; init; }
    public Graphic? LightCover { get; init; }

    /// <summary>What is saved already stays.</summary>
    public virtual void SaveDefaultStates()
    {
        m_savedScales.TryAdd(Root.Node, Root.Node.LocalScale);
        m_savedScales.TryAdd(AlarmRoot.Node, AlarmRoot.Node.LocalScale);
        Save(FrameSource, AlarmShadowSource, AlarmIconSource, InnerCircleSource, DoneIconSource);
        SaveShown(Root.Node, ShowOnStart);
        SaveShown(DoneIconSource.Node, false);
        SaveShown(FrameSource.Node, true);
    }

    public virtual void DisposeSaves()
    {
        m_savedScales.Clear();
        m_savedColors.Clear();
        m_savedShown.Clear();
    }

    public virtual void ResetStatesToDefault()
    {
        foreach (var (node, scale) in m_savedScales) node.LocalScale = scale;
        foreach (var (graphic, color) in m_savedColors) graphic.Color = color;
        foreach (var (node, isShown) in m_savedShown) node.ActiveSelf = isShown;
    }

    /// <summary>Brings back the colour.</summary>
    public virtual void TryResetState(Graphic graphic)
    {
        if (m_savedColors.TryGetValue(graphic, out var color)) graphic.Color = color;
    }

    /// <summary>Brings back the scale.</summary>
    public virtual void TryResetState(UiRect transform)
    {
        if (m_savedScales.TryGetValue(transform.Node, out var scale)) transform.Node.LocalScale = scale;
    }

    /// <summary>Shows or hides it again.</summary>
    public virtual void TryResetState(Node node)
    {
        if (m_savedShown.TryGetValue(node, out var isShown)) node.ActiveSelf = isShown;
    }

    protected void Save(params ReadOnlySpan<Graphic> graphics)
    {
        foreach (var graphic in graphics)
        {
            m_savedScales.TryAdd(graphic.Node, graphic.Node.LocalScale);
            m_savedColors.TryAdd(graphic, graphic.Color);
        }
    }

    protected void SaveShown(Node node, bool isShown) => m_savedShown.TryAdd(node, isShown);
}
