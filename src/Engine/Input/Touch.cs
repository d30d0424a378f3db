using System.Numerics;

namespace Zarnock.Engine.Input;

/// <summary>A finger on the screen, in the frame it is asked for.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Delta, PointerContact Contact);
