/*
 * Saves purchase steps by level id and one preview flag, and replaces a dictionary that loads as
 * null with an empty one.
 */
using MemoryPack;

namespace Zarnock.Game.Play.Counters;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class FieldCounterStorage
{
    [MemoryPackOrder(0)] public Dictionary<string, int> FieldPurchaseSteps { get; set; } = [];
    [MemoryPackOrder(1)] public bool MasterMindPreviewShown { get; set; }

    [MemoryPackOnDeserialized]
    void OnDeserialized() => FieldPurchaseSteps ??= [];
}
