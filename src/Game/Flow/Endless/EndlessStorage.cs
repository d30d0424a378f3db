using MemoryPack;
using R3;

namespace Zarnock.Game.Flow;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class EndlessStorage
{
    [MemoryPackOrder(0)] public EndlessLevelsData LevelsData { get; set; } = new();

    [MemoryPackIgnore] public int CurrentLevelNumber => LevelsData.CurrentLevelNumber;
    [MemoryPackIgnore] public ReactiveProperty<int> CurrentLevelIndex => LevelsData.CurrentLevelIndex;
    [MemoryPackIgnore] public ReactiveProperty<int> CurrentLevelPointer => LevelsData.CurrentLevelPointer;
    [MemoryPackIgnore] public ReactiveProperty<int> LastMaxLevelPointer => LevelsData.LastMaxLevelPointer;
    [MemoryPackIgnore] public List<int> FailedLevelIndexesList => LevelsData.FailedLevelIndexesList;

    [MemoryPackIgnore] public bool IsIncreasePointerRequired
    {
        get => LevelsData.IsIncreasePointerRequired;
        set => LevelsData.IsIncreasePointerRequired = value;
    }

    [MemoryPackIgnore] public string IncreasePointerRequiredLevelId
    {
        get => LevelsData.IncreasePointerRequiredLevelId;
        set => LevelsData.IncreasePointerRequiredLevelId = value;
    }

    [MemoryPackIgnore] public int AttemptsCount
    {
        get => LevelsData.AttemptsCount;
        set => LevelsData.AttemptsCount = value;
    }

    [MemoryPackIgnore] public int RevivesCount
    {
        get => LevelsData.RevivesCount;
        set => LevelsData.RevivesCount = value;
    }

    [MemoryPackIgnore] public bool AttemptsCountIncreased
    {
        get => LevelsData.AttemptsCountIncreased;
        set => LevelsData.AttemptsCountIncreased = value;
    }

    public void AddLevelIndexToFailed(int index)
    {
        if (!FailedLevelIndexesList.Contains(index)) FailedLevelIndexesList.Add(index);
    }

    public void RemoveLevelIndexToFailed(int index) => FailedLevelIndexesList.Remove(index);
}
