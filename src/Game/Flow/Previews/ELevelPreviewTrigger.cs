namespace Zarnock.Game.Flow;

/// <summary>Why a level shows what is special about it.</summary>
public enum ELevelPreviewTrigger
{
    StartLevel = 0,
    EnterLevel = 1,
    StartSubLevel = 2,
    CompleteSubLevel = 3,
    ChangeFieldSize = 4,
}
