using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>The announcer has spoken, or had nothing to say.</summary>
public sealed record AnnouncerShowSignal(bool IsStartLevel);

public interface IAnnouncerCore
{
    bool CanShowAnnouncer(BaseLevelData levelData);

    /// <summary>Ends with the announcement. False when there was none.</summary>
    Task<bool> TryShowAnnouncer(BaseLevelData levelData);
}

/// <summary>Knows whether the player is to hear something, and in which words.</summary>
public sealed class AnnouncerDataProvider(AnnouncerConfig config, AnnouncerStorageModel storageModel, ICompletedLevelsCountProvider completedLevelsCountProvider)
{
    public bool CanShowAnnouncer()
    {
        if (completedLevelsCountProvider.GetCompletedLevelsCount() < config.AvailableLevel) return false;
        var last = TimeExtensions.GetDateTimeFromTimestamp(storageModel.Data.LastAnnouncerShowTimeStamp);
        return config.CooldownInMinutes <= 0 || (GameHost.Current.Time.LocalNow - last).TotalMinutes >= config.CooldownInMinutes;
    }

    public AnnouncerDescriptionDataItem? GetDescriptionData(EAnnouncerType type) => config.GetDescriptionData(type);
}

/// <summary>Tells how many of its people the town thinks able to solve a level.</summary>
public sealed class AnnouncerCore(
    AnnouncerDataProvider dataProvider, AnnouncerStorageModel storageModel, IAttemptsCountProvider attemptsCountProvider, UIManager uiManager, SignalBus signalBus)
    : IAnnouncerCore
{
    public bool CanShowAnnouncer(BaseLevelData levelData) => true;

    public async Task<bool> TryShowAnnouncer(BaseLevelData levelData)
    {
        var message = dataProvider.CanShowAnnouncer() ? GetMessage(levelData) : null;
        if (message is not null)
        {
            storageModel.Data.LastAnnouncerShowTimeStamp = TimeExtensions.GetTimestampFromDate(GameHost.Current.Time.LocalNow);
            storageModel.Save();
            var ended = new TaskCompletionSource();
            uiManager.ShowPanel<AnnouncerPopupPanel>(new AnnouncerPopupPanelData(levelData, message, () => ended.TrySetResult())).Completed += (_, isShown) =>
            {
                if (!isShown) ended.TrySetResult();
            };
            await ended.Task;
        }
        signalBus.TryFire(new AnnouncerShowSignal(IsStartLevel: true));
        return message is not null;
    }

    /// <summary>Null when nothing is known about the level.</summary>
    string? GetMessage(BaseLevelData levelData)
    {
        var type = attemptsCountProvider.GetAttemptsCountCount() < 2 ? EAnnouncerType.PassedLevelFirstTry : EAnnouncerType.PassedLevel;
        var variant = levelData.GetCurrentLevelVariant();
        var percents = type == EAnnouncerType.PassedLevel ? variant?.PassedLevel : variant?.PassedLevelFirstTry;
        if (percents is not > 0 || dataProvider.GetDescriptionData(type) is not { } description) return null;
        return Terms.Translate(description.MessageTextFormat, Terms.WithUnit(percents.Value, "percent"));
    }
}

public sealed class LevelAnnouncerActivationElement(IGamePanelActivationElementsContainer container, IAnnouncerCore announcerCore) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 20;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel && announcerCore.CanShowAnnouncer(data.LevelData);

    public override Task ShowElement(GamePanelActivationData data) => announcerCore.TryShowAnnouncer(data.LevelData);
}

public sealed class AnnouncerModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AnnouncerConfig>();
        Container.Signals.Declare<AnnouncerShowSignal>(SignalRule.Optional);
        Container.Bind<AnnouncerDataProvider>();
        Container.Bind<IAnnouncerCore, AnnouncerCore>();
        Container.BindInterfaces<LevelAnnouncerActivationElement>();
        Container.BindInterfaces<MasterMindGamePanelActivationElement>();
    }
}
