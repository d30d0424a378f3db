using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>Another program that offers to act on a selected text.</summary>
/// <param name="Label">What the menu says.</param>
/// <param name="Component">How the platform knows it.</param>
public readonly record struct PlatformTextProcessor(string Label, string Component);

/// <summary>A phone's own menu, magnifier and share sheet. It answers on the main thread, through the reports of <see cref="NativeSelectionUI"/>.</summary>
public interface INativeSelectionBridge
{
    PlatformKind Platform { get; }
    bool IsMenuSupported { get; }
    bool IsMagnifierSupported { get; }

    /// <summary>The platform can put actions of its own among the entries.</summary>
    bool AreSystemActionsSupported { get; }

    /// <param name="token">The same as before when only the place has changed.</param>
    /// <param name="selection">The pixels to keep clear.</param>
    /// <param name="payload">The entries, as JSON.</param>
    void ShowMenu(int token, Rect selection, string payload);
    void HideMenu(int token);

    void ShowMagnifier(Vector2 focus, Rect caret);
    void HideMagnifier();

    void ShareText(string text, Rect anchor);
    IReadOnlyList<PlatformTextProcessor> QueryTextProcessors();
    void ProcessText(int request, string component, string text, bool readOnly);
}
