/*
 * Records the text that ShareText was last given, so that a test can read it from Shared. All the
 * support flags are false, and so the methods for menus, magnifiers and text processors do nothing
 * or return an empty list.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Outside;

/// <summary>A device that has a share sheet and nothing else of its own.</summary>
public sealed class ShareSheet : INativeSelectionBridge
{
    /// <summary>
    /// Null until something has been shared, which a test can tell from an empty text.
    /// </summary>
    public string? Shared { get; private set; }

    public PlatformKind Platform => PlatformKind.Android;
    public bool IsMenuSupported => false;
    public bool IsMagnifierSupported => false;
    public bool AreSystemActionsSupported => false;

    public void ShareText(string text, Rect anchor) => Shared = text;

    public void ShowMenu(int token, Rect selection, string payload) { }
    public void HideMenu(int token) { }
    public void ShowMagnifier(Vector2 focus, Rect caret) { }
    public void HideMagnifier() { }
    public IReadOnlyList<PlatformTextProcessor> QueryTextProcessors() => [];
    public void ProcessText(int request, string component, string text, bool readOnly) { }
}
