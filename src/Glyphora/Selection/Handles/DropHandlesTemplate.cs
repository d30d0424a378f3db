using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Handles like drops that hang from the line. A finger has more of each to hold than is seen.</summary>
public sealed class DropHandlesTemplate : Template<GlyphoraSelectionHandles>
{
    const float DropSize = 22;

    public Color Color { get; init; } = new(0.2f, 0.5f, 1);

    protected override Node Build(GlyphoraSelectionHandles handles)
    {
        handles.SelectionHandleTemplate = new Handle(Color, pivotX: 0.75f, turn: 0);
        handles.InsertionHandleTemplate = new Handle(Color, pivotX: 0.5f, turn: MathF.PI / 4);
        return new("SelectionHandles") { handles };
    }

    /// <summary>A disc with one pointed corner, on which it is turned.</summary>
    sealed class Handle(Color color, float pivotX, float turn) : Template<SelectionHandleDragger>
    {
        protected override Node Build(SelectionHandleDragger dragger)
        {
            var tip = new Vector2(pivotX, 1);
            var drop = new Node("Drop", rect: UiRect.Box(DropSize, DropSize, anchor: tip, pivot: Anchor.TopRight))
            {
                new Shape { Color = color, Corners = new(DropSize / 2, 0, DropSize / 2, DropSize / 2), RaycastTarget = false },
            };
            drop.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, turn);
            return new("Handle", rect: UiRect.Box(0, 0, pivot: tip)) { dragger, new Image { Color = Color.Clear }, drop };
        }
    }
}
