using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using static Zarnock.Game.Flow.RemoveLetterAfterRestartDataProvider;

namespace Zarnock.Game.Flow;

/// <summary>Marks the stages of a lost level whose letters are to be hidden. It does so even while nothing is made of the marks.</summary>
public sealed class RemoveLetterAfterRestartCore(RemoveLetterAfterRestartStorageModel storageModel, RemoveLetterAfterRestartDataProvider provider, SignalBus signalBus)
    : IInitializable, ILateDisposable
{
    Dictionary<string, RemoveLetterAfterRestartStorageItem> Levels => storageModel.Data.LevelDataList;

    public void Initialize()
    {
        signalBus.Subscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Subscribe<LetterDecryptSignal>(OnLetter);
        signalBus.Subscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Subscribe<LevelReviveSignal>(OnLevelRevive);
        signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
        signalBus.Subscribe<LevelEndSignal>(OnLevelEnd);
    }

    public void LateDispose()
    {
        signalBus.Unsubscribe<LevelEnterSignal>(OnLevelEnter);
        signalBus.Unsubscribe<LetterDecryptSignal>(OnLetter);
        signalBus.Unsubscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Unsubscribe<LevelReviveSignal>(OnLevelRevive);
        signalBus.Unsubscribe<LevelCompletedSignal>(OnLevelCompleted);
        signalBus.Unsubscribe<LevelEndSignal>(OnLevelEnd);
    }

    void Change(string levelId, Action<RemoveLetterAfterRestartStorageItem> change)
    {
        if (!Levels.TryGetValue(levelId, out var level)) return;
        change(level);
        storageModel.Save();
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        if (Levels.TryAdd(signal.LevelId, new())) storageModel.Save();
    }

    void OnLetter(LetterDecryptSignal signal)
    {
        if (!signal.ByFirework) Change(signal.LevelId, static level => level.OpenCharactersCount++);
    }

    void OnLevelFailed(LevelFailedSignal signal) => Change(signal.LevelId, level =>
    {
        var stage = StageOf(signal.LevelData);
        if (level.OpenCharactersCount < provider.GetMinCharactersToTrigger() && level.SubLevelDatas.GetValueOrDefault(stage) is not { IsFeatureActivated: true }) return;
        for (var i = 0; i <= stage; i++)
        {
            level.SubLevelDatas.TryAdd(i, new());
            level.SubLevelDatas[i].IsLetterNeedRemove = true;
        }
    });

    void OnLevelRevive(LevelReviveSignal signal) =>
        Change(signal.LevelId, level => level.SubLevelDatas.GetValueOrDefault(StageOf(signal.LevelData))?.IsLetterNeedRemove = false);

    void OnLevelCompleted(LevelCompletedSignal signal)
    {
        if (Levels.Remove(signal.LevelId)) storageModel.Save();
    }

    void OnLevelEnd(LevelEndSignal signal)
    {
        if (!signal.IsWin) Change(signal.LevelId, static level => level.OpenCharactersCount = 0);
    }
}

public sealed class RemoveLetterAfterRestartModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<RemoveLetterAfterRestartRemoteConfig>();
        Container.BindAll<RemoveLetterAfterRestartCore>();
        Container.Bind<RemoveLetterAfterRestartDataProvider>();
        Container.BindInterfaces<RemoveLetterAfterRestartActivationElement>();
        Container.Bind<LoseProgressPopupResourcesData>().From(static container =>
            new LoseProgressPopupResourcesData(typeof(RemoveLetterAfterRestartLoseProgressPanel), Priority: 0, container.Create<RemoveAllCharactersReviveWithTimerCondition>()));
    }
}
