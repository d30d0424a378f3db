using System.Numerics;

namespace Zarnock.Engine.Input;

/// <summary>How a finger or a pen touches the screen. All zero for a mouse.</summary>
public readonly record struct PointerContact(float Pressure, Vector2 Radius = default, Vector2 Tilt = default, float Twist = 0, bool IsPen = false);
