namespace Halvane;

/// <summary>Has the meshes that a <see cref="RangeMeshWriter"/> writes.</summary>
interface IRangeDecorationMeshOwner
{
    RangeDecorationMesh GetMesh(RangeDecorationOrder order);
}
