using System.Numerics;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

public static class SceneObjectTools
{
    extension(Node node)
    {
        /// <summary>The box around all that is drawn of a model; an empty one when that is nothing.</summary>
        public Bounds GetSceneObjectBounds()
        {
            Bounds? all = null;
            foreach (var renderer in node.FindAllBelow<MeshRenderer>())
            {
                renderer.Mesh?.RecalculateBounds();
                var bounds = renderer.Bounds;
                if (bounds.Size != default) all = all?.Including(bounds.Min).Including(bounds.Max) ?? bounds;
            }
            return all ?? default;
        }

        public void RemoveAllChildren()
        {
            foreach (var child in node.Children.Reverse())
            {
                child.ActiveSelf = false;
                child.Destroy();
            }
        }
    }

    /// <summary>How much an object may grow, or must shrink, until it fits a frame.</summary>
    public static float Calculate3DObjectScale(Bounds objectBounds, Bounds frame)
    {
        // A flat object fits any depth.
        var ratio = Vector3.Abs(frame.Size / objectBounds.Size);
        return Math.Min(Math.Min(Usable(ratio.X), Usable(ratio.Y)), Usable(ratio.Z));

        static float Usable(float value) => float.IsNaN(value) ? float.PositiveInfinity : value;
    }
}
