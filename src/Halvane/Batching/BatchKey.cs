using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>What sources must have in common to be drawn together.</summary>
readonly record struct BatchKey(int SortingLayer, int SortingOrder, SortingGroup? Group, int BatchGroupId, int Layer, Scene? Scene, bool CastsShadows);
