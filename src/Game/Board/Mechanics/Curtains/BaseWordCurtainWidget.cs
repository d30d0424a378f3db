using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>What hangs over a word, or on a word that opens another one.</summary>
[Unfinished("curtains and keys")]
public abstract class BaseWordCurtainWidget : UiComponent
{
    public virtual bool IsLocker => false;
    public virtual bool CanGenerateEventCurrency => true;

    public virtual WordCurtainSaveData? GetSaveData() => null;
}
