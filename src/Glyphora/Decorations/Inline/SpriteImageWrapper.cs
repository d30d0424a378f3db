using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Shows a sprite as an image of the canvas, for modifiers that need it to be a node.</summary>
public sealed class SpriteImageWrapper : MediaWrapper
{
    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;
    public bool PreserveAspect { get; set; }

    protected override UiRect? TryCreate()
    {
        if (!EngineObject.Exists(Sprite)) return null;
        var node = new Node("Glyphora Sprite", rect: new()) { new Image { RaycastTarget = false } };
        RenderRoot.Node.Add(node);
        return node.Rect;
    }

    protected override void ApplyContent()
    {
        var image = Instance!.Node.GetComponent<Image>()!;
        (image.Sprite, image.Color, image.PreservesAspect) = (Sprite, Color, PreserveAspect);
    }
}
