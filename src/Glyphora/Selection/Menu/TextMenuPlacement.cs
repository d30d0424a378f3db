using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

public enum TextMenuTrigger { Touch, Pointer, Keyboard }

/// <summary>Where a menu was asked for, in pixels of the screen.</summary>
/// <param name="Point">The pointer, or for a key the foot of the caret.</param>
/// <param name="Target">The selection or the caret, which the menu shouldn't cover.</param>
/// <param name="HasTarget">False when neither is seen.</param>
/// <param name="Trigger">What asked.</param>
public readonly record struct TextMenuPlacement(Vector2 Point, Rect Target, bool HasTarget, TextMenuTrigger Trigger);
