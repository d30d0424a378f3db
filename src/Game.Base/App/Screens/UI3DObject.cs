using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>Shows one model at a time on a screen, as large as a box allows and in its middle.</summary>
public sealed class UI3DObject : Component
{
    /// <summary>The box, in the space of this node.</summary>
    internal Bounds m_borderBounds;
    /// <summary>How models are turned, in degrees.</summary>
    internal Vector3 m_eulerAngles;

    /// <summary>The model that is shown.</summary>
    public Node? Model { get; private set; }

    /// <summary>Shows a new copy.</summary>
    public Node? Setup(ITemplate? template) => Setup(template?.Create().Node);

    /// <summary>Shows this very object, at the scale that it has.</summary>
    public Node? Setup(Node? target)
    {
        if (target is null) ClearModel();
        else Show(target, target.LocalScale);
        return Model;
    }

    public Node? SetupInstance(Node target, IItemView view)
    {
        if (!Show(target, Vector3.One))
        {
            Log.Error($"Not found any renderer on {target} - so just remove it", this);
            return Model;
        }
        target.LocalScale *= view.MultipleScale;
        if (view.NeedOverrideRotation) target.LocalRotation = EulerAngles.ToRotation(view.OverrideRotation);
        return Model;
    }

    public void ClearModel()
    {
        Node.RemoveAllChildren();
        Model = null;
    }

    /// <summary>False when there is nothing to see of the model, which is removed then.</summary>
    bool Show(Node model, Vector3 scale)
    {
        if (model.Parent == Node) model.SetParent(null);
        ClearModel();
        model.SetParent(Node, keepWorldPlacement: false);
        (model.LocalScale, model.LocalPosition, model.LocalRotation) = (scale, default, EulerAngles.ToRotation(m_eulerAngles));
        var bounds = model.GetSceneObjectBounds();
        if (bounds.Size == default)
        {
            Node.RemoveAllChildren();
            return false;
        }

        var corner = Node.TransformPoint(m_borderBounds.Min);
        var border = new Bounds(corner, corner).Including(Node.TransformPoint(m_borderBounds.Max));
        var fit = SceneObjectTools.Calculate3DObjectScale(bounds, border);
        model.LocalScale *= fit;
        model.Position = border.Center - (bounds.Center - Node.Position) * fit;
        Model = model;
        return true;
    }
}
