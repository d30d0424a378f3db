using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Saver;

/// <summary>A record whose parts tell whether it is whole.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public partial class Progress
{
    [MemoryPackOrder(0)] public int Step { get; set; }
    [MemoryPackOrder(1)] public List<int> Trail { get; set; } = [];

    [MemoryPackIgnore] public bool IsWhole => Trail.Count == Step % 1000 && Trail.All(item => item == Step);

    public void Advance(int step)
    {
        Step = step;
        Trail = [.. Enumerable.Repeat(step, step % 1000)];
    }
}

public sealed class SeparateRecord : ISeparateSavePath
{
    public Progress Progress { get; set; } = new();
    public string FilePath => "apart";
}

[StoredAs("Saver.Plain")]
public sealed class PlainModel : DataModel<Progress>, IAutoLoadDataModel;

[StoredAs("Saver.Separate")]
public sealed class SeparateModel : DataModel<SeparateRecord>, IAutoLoadDataModel;

[MemoryPackable(GenerateType.VersionTolerant)]
public partial class BinaryRecord
{
    [MemoryPackOrder(0)] public Progress Progress { get; set; } = new();
}

[StoredAs("Saver.Binary")]
public sealed class BinaryModel : BinaryDataModel<BinaryRecord>, IAutoLoadDataModel;
