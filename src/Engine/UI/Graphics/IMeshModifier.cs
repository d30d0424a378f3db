namespace Zarnock.Engine.UI;

/// <summary>Edits the vertices of a graphic on the same node each time it makes its mesh.</summary>
public interface IMeshModifier
{
    void ModifyMesh(MeshBuilder mesh);
}
