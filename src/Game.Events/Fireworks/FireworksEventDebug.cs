using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksEventDebugInitializer(Container container) : BaseModuleDebugController<FireworksEventDebug>(container)
{
    public override string DebugName => "Fireworks Event Debug";
}

public sealed class FireworksEventDebug : BaseModuleDebug
{
    const string Group = "Fireworks Event";

    [Inject] readonly IFireworksModule m_module = null!;
    [Inject] readonly FireworksDataModel m_model = null!;

    [Category(Group), Sort(3)] public int CurrentProgress => m_model.Data.CurrentProgress;
    [Category(Group), Sort(4)] public bool UseDebugValues { get => Values.Enabled; set => Change(() => Values.Enabled = value); }
    [Category(Group), Sort(5)] public float DebugPercentile { get => Values.Percentile; set => Change(() => Values.Percentile = value); }

    [Category(Group), Sort(6)]
    public int DebugRevealCharactersCount { get => Values.RevealCharactersCount; set => Change(() => Values.RevealCharactersCount = value); }

    [Category(Group), Sort(7)]
    public float DebugBoosterDurationMinutes { get => Values.BoosterDurationMinutes; set => Change(() => Values.BoosterDurationMinutes = value); }

    FireworksDebugData Values => m_model.Data.DebugData;

    [Category(Group), Sort(0)] public void ActivateBooster() => Change(m_module.ActivateBooster);
    [Category(Group), Sort(1)] public void ResetBooster() => Change(m_module.ResetBooster);
    [Category(Group), Sort(2)] public void AddBoosterProgress() => Change(m_module.IncreaseProgress);

    void Change(Action change)
    {
        change();
        m_model.Save();
        OnPropertyChanged(nameof(CurrentProgress));
    }
}
