using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

// What a session can tell the widgets of its result. A widget whose data is missing isn't shown.

public sealed class ResultTitleWidgetData : UIPanelData
{
    public bool IsWin { get; set; }
}

public sealed class ResultLevelWidgetData : UIPanelData
{
    public int LevelNumber { get; set; }
}

public sealed class MoneyProfitData : UIPanelData
{
    public int Multiplier { get; set; }
    public bool IsWin { get; set; }

    /// <summary>The coins that the level has brought.</summary>
    public double SoftMoneyProfit { get; set; }

    public bool HasMultiplier => Multiplier > 1;
}

public sealed class StarsWidgetData : UIPanelData
{
    public int AllStarsCount { get; set; }
    public int ActiveStarsCount { get; set; }
    public bool IsAnimate { get; set; }
}

public sealed class AccuracyData : UIPanelData
{
    public float StartProgress { get; set; }
    public float EndProgress { get; set; }
    public float MaxProgress { get; set; }
    public bool IsAnimate { get; set; }
}

public sealed class TargetParameterWidgetData : UIPanelData
{
    public float TargetParameterValue { get; set; }
}

public sealed class LeaderboardPositionData : UIPanelData
{
    /// <summary>1 for the first place.</summary>
    public int Position { get; set; }
}

public sealed class ModelData : UIPanelData
{
    public ITemplate? Model3d { get; set; }
}
