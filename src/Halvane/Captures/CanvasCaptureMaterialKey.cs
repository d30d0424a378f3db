using Zarnock.Engine.Drawing;

namespace Halvane;

/// <param name="Source">What the captured thing draws with.</param>
/// <param name="InheritedStencil">The stencil bits of masks outside the capture.</param>
public readonly record struct CanvasCaptureMaterialKey(Material Source, int InheritedStencil);
