/*
 * Puts a page in the debug tools where the group can be asked for one segmentation type and
 * placement. The two settable properties choose the question, GetSegmentationGroup passes it to
 * IUserSegmentationModule, and Group shows the answer.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Meta;

public sealed class SegmentationModuleDebugController(Container container) : BaseModuleDebugController<SegmentationModuleDebug>(container)
{
    public override string DebugName => SegmentationModuleDebug.Page;
}

/// <summary>Tells the player's group. It is asked for by hand, because asking may lower a buyer's group.</summary>
public sealed class SegmentationModuleDebug : BaseModuleDebug
{
    internal const string Page = "Segmentation";

    [Inject] readonly IUserSegmentationModule m_module = null!;

    [Category(Page), Sort(0), DisplayName("Segmentation Type")] public SegmentationType SegmentationType { get; set; }
    [Category(Page), Sort(1)] public SegmentationPlacement Placement { get; set; }
    [Category(Page), Sort(2), DisplayName("Segmentation Group")] public int Group { get; private set; }

    [Category(Page), Sort(3), DisplayName("Get Segmentation Group")]
    public void GetSegmentationGroup()
    {
        // −1 stands both for a missing segment and for a placement without groups. The module must
        // be initialized first, or it logs an error and returns null.
        Group = m_module.GetUserSegment(SegmentationType)?.GetGroup(Placement) ?? -1;
        OnPropertyChanged(nameof(Group));
    }
}
