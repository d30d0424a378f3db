/*
 * Pairs a curve with the name it is offered under.
 */
namespace Halvane;

public readonly record struct EasePreset(string Name, Ease Curve);
