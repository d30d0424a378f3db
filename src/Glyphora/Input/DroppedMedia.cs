/*
 * Gathers the drop events of an update and hands them in one call to the editor under the place
 * where they fell. Initialize hooks Deliver into the update loop, and Reset takes it off by the
 * same handle.
 */
using System.Numerics;
using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>Files and texts from other programs that the player lets go over an editor.</summary>
static class DroppedMedia
{
    static readonly List<RaycastResult> hits = [];
    static TickHandle update;

    public static void Initialize() => CoreLoop.Updating.Toggle(ref update, Deliver, true);
    public static void Reset() => CoreLoop.Updating.Remove(ref update);

    /// <summary>Several files are dropped as one event each, all at one place.</summary>
    static void Deliver()
    {
        List<string>? files = null;
        var (place, text) = (Vector2.Zero, "");
        foreach (var input in InputState.Current.Events)
        {
            if (input.Kind is InputEventKind.FileDrop) (files ??= []).Add(input.Text);
            else if (input.Kind is InputEventKind.TextDrop) text += input.Text;
            else continue;
            place = input.Position;
        }
        if (files is not null || text.Length > 0) FindEditor(place)?.ReceiveDrop(place, [.. files ?? []], text);
    }

    static GlyphoraEditable? FindEditor(Vector2 place)
    {
        if (EventSystem.Current is not { } events) return null;
        events.RaycastAll(new(events) { Position = place }, hits);
        // Only the topmost hit counts. The search climbs from it through its parents and passes
        // over inactive editors; with none left, the drop is ignored.
        for (var node = hits is [var top, ..] ? top.Node : null; node is not null; node = node.Parent)
            if (node.GetComponent<GlyphoraEditable>() is { IsActiveAndEnabled: true } editor) return editor;
        return null;
    }
}
