namespace Halvane;

enum UnionOutcome
{
    OkUnchanged,
    OkChanged,
    /// <summary>The contour list makes no sense.</summary>
    BailSilent,
    BailIntersect,
    BailBuild,
    BailClassify,
    BailAssembly,
}
