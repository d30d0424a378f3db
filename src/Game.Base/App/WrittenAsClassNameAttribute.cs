using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>Settings choose among the classes that are derived from this one, by name.</summary>
sealed class WrittenAsClassNameAttribute : WrittenAsTextAttribute
{
    public override object Read(Type type, string text)
    {
        try
        {
            return Activator.CreateInstance(GameTypes.Find(type, text), nonPublic: true)!;
        }
        catch (InvalidDataException e)
        {
            throw new FormatException(e.Message, e);
        }
    }
}
