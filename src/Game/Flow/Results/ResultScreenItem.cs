using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public enum ResultScreenType
{
    Undefined = 0,
    /// <summary>The panels of the game core.</summary>
    Result = 1,
    Module = 2,
    UiPanel = 3,
}

/// <summary>One of the screens that follow a level.</summary>
public sealed class ResultScreenItem
{
    internal ResultScreenType m_resultType;
    internal string m_moduleName = "";
    internal PanelAssetReference? m_panelReference;
    internal bool m_onDefeat = true;
    internal bool m_onWin = true;

    public ResultScreenType ResultType => m_resultType;
    public string ModuleName => m_moduleName;
    public string? PanelId => m_panelReference?.PanelId;

    /// <summary>The panels of the game core follow every level.</summary>
    public bool Follows(bool isWin) => m_resultType == ResultScreenType.Result || (isWin ? m_onWin : m_onDefeat);

    public override string ToString() => $"[ResultScreenItem m_resultType={m_resultType}{m_resultType switch
    {
        ResultScreenType.Module => $" m_moduleName={m_moduleName}",
        ResultScreenType.UiPanel => $" m_panelReference={m_panelReference}",
        _ => "",
    }}]";
}
