/*
 * Sets up a canvas with an event system and fresh settings, adds selectable texts to it, and turns
 * gestures into input events that are fed in one frame at a time. The scene comes from a TextHost,
 * while settings, clipboard provider and native bridge are static, so Dispose has to clear them.
 * Points go in as screen coordinates, which Before and CenterOf compute from a laid-out text or
 * node.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Selection;

/// <summary>Texts that can be selected, and the hands of somebody who does that.</summary>
sealed class SelectionHost : IDisposable
{
    readonly TextHost host = new();

    public SelectionHost(bool usesOwnModule = false)
    {
        HalvaneSettings.SetInstance(new());
        GlyphoraSettings.SetInstance(new());
        GlyphoraSettings.ContextMenuTemplate = new ListMenuTemplate { Font = TextHost.Regular };
        NativeInputStart.Run();
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { new EventSystem(), usesOwnModule ? new HalvaneInputModule() : new StandaloneInputModule() });
    }

    public static HeadlessPlatform Platform => (HeadlessPlatform)GameHost.Current.Platform;
    public static string Copied => ((IClipboard)Platform.Clipboard).Text;

    public TextHost Texts => host;

    /// <summary>The titles of the menu that is open.</summary>
    public string Menu => string.Join(", ", Rows.Select(row => row.Text));

    /// <summary>
    /// Empty when there is no menu or it isn't visible, so Menu is then an empty string and Row
    /// throws.
    /// </summary>
    List<Glyphora> Rows => TouchOverlayRegistry.Root.Node.FindBelow<GlyphoraContextMenu>() is { IsVisible: true } menu ? menu.Node.FindAllBelow<Glyphora>() : [];

    /// <summary>
    /// Steps a frame before returning, so the text has a layout and Before can be used on it
    /// directly.
    /// </summary>
    public GlyphoraSelectable Add(string content, float y = 0, float height = 200)
    {
        var text = host.Add(content, 600, height);
        text.Rect.AnchoredPosition = new(0, y);
        var selectable = text.Node.AddComponent<GlyphoraSelectable>();
        host.Step();
        return selectable;
    }

    /// <summary>Just inside the left edge of a character.</summary>
    public static Vector2 Before(GlyphoraSelectable selectable, int index)
    {
        // The character's rectangle is in the text's own space and goes through the node to the
        // screen. A character without a rectangle, as when the text isn't laid out yet, makes the
        // index below throw.
        var bounds = new List<Rect>();
        selectable.TextComponent!.GetRangeBounds(index, index + 1, bounds);
        return UiScreen.ToScreen(selectable.Node.TransformPoint(new Vector3(bounds[0].XMin + 1, bounds[0].Center.Y, 0)));
    }

    public static Vector2 CenterOf(Node node) => UiScreen.ToScreen(new(node.Rect!.GetBounds().Center, 0));

    /// <summary>
    /// Throws unless exactly one row has this title.
    /// </summary>
    public Vector2 Row(string title) => CenterOf(Rows.Single(row => row.Text == title).Node);

    /// <summary>
    /// Steps a frame after each event, so a press and its release are never seen in the same frame.
    /// </summary>
    public void Send(params ReadOnlySpan<InputEvent> frames)
    {
        foreach (var input in frames)
        {
            InputState.Current.Send(input);
            host.Step();
        }
    }

    /// <summary>
    /// Counts 60 frames to a second plus one, so Wait(0) still runs a frame and Wait(1) runs 61.
    /// </summary>
    public void Wait(float seconds) => host.Step((int)(seconds * 60) + 1);

    public void Click(Vector2 at, PointerButton button = PointerButton.Primary) =>
        Send(InputEvent.MouseMove(at), InputEvent.MouseDown(at, button), InputEvent.MouseUp(at, button));

    public void Drag(Vector2 from, Vector2 to) => Send(InputEvent.MouseMove(from), InputEvent.MouseDown(from), InputEvent.MouseMove(to), InputEvent.MouseUp(to));

    public void Press(Key key, KeyModifiers modifiers = 0) => Send(InputEvent.KeyDown(key, modifiers), InputEvent.KeyUp(key));

    public void Touch(InputEventKind kind, Vector2 at) => Send(InputEvent.Touch(kind, 0, at));

    public void Tap(Vector2 at) => Swipe(at);

    /// <summary>
    /// Needs at least one point. With just one, as Tap gives it, the finger goes down and up in the
    /// same place without a move.
    /// </summary>
    public void Swipe(params ReadOnlySpan<Vector2> way)
    {
        Touch(InputEventKind.TouchDown, way[0]);
        foreach (var point in way[1..]) Touch(InputEventKind.TouchMove, point);
        Touch(InputEventKind.TouchUp, way[^1]);
    }

    /// <summary>
    /// The message check comes last, so it also covers what the teardown logs, and a failure there
    /// can't leave static state behind for the next test.
    /// </summary>
    public void Dispose()
    {
        TouchOverlayRegistry.Root.Node.DestroyNow();
        host.Dispose();
        NativeSelectionUI.Bridge = null;
        GlyphoraClipboard.Provider = null;
        GlyphoraSettings.SetInstance(null);
        HalvaneSettings.SetInstance(null);
        Assert.Empty(host.Messages);
    }
}
