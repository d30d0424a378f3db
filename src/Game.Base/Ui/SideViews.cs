using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Puts pictures on both sides of the one beside it, which go on where it ends. They are loaded only for a window that has room for them.</summary>
sealed class SideViews(string left, string right) : UiComponent
{
    bool m_isMade;

    protected override void OnEnabled()
    {
        UiScreen.Resized += Make;
        Make();
    }

    protected override void OnDisabled() => UiScreen.Resized -= Make;

    void Make()
    {
        if (m_isMade || UiScreen.Viewport.X <= 0) return;
        m_isMade = true;
        Node.Add(Side(left, edge: 0));
        Node.Add(Side(right, edge: 1));
    }

    static Node Side(string picture, int edge)
    {
        var sprite = Resources.Load<Sprite>(picture);
        var rect = new UiRect { AnchorMin = new(edge, 0), AnchorMax = new(edge, 1), Pivot = new(1 - edge, 0.5f), SizeDelta = new(sprite?.Size.X ?? 0, 0) };
        return new(picture, rect: rect) { new Image(sprite) { RaycastTarget = false }, new WideView(isOpenLeft: edge == 0, isOpenRight: edge == 1) };
    }
}
