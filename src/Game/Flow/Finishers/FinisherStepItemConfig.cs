namespace Zarnock.Game.Flow;

/// <summary>Is due whenever something that is counted passes another round number.</summary>
public abstract class FinisherStepItemConfig : FinisherAbstractItemConfig
{
    public int RecordStep { get; init; } = 100;

    public override bool IsAvailable() => base.IsAvailable() && m_storageModel.GetStepsCount(Id) < GetCurrentStep();
    public override void SetFinisherShowed() => m_storageModel.SetStepsCount(Id, GetCurrentStep());
    public override string GetDescription() => Describe(m_storageModel.GetStepsCount(Id) * RecordStep);

    protected abstract int GetCurrentValue();

    int GetCurrentStep() => RecordStep == 0 ? 0 : GetCurrentValue() / RecordStep;
}
