using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Catches pointers where nothing is to be seen.</summary>
public sealed class TouchArea : Graphic
{
    protected override void PopulateMesh(MeshBuilder mesh) { }
}
