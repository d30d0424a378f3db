using Zarnock.Engine.Composition;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] RegattaDataModel Model { get; set; } = null!;
    [Inject] RegattaProvider Provider { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => Show(Model.User?.Progress ?? 0, data.EventId);
    public override void PreInitialize(EventScheduleData entry) => Show(0, entry.EventId);

    void Show(float progress, string eventId) => UpdateProgressView((int)progress, (int)Provider.GetRemoteData(eventId).ProgressCountToComplete);
}
