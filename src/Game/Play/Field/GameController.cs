namespace Zarnock.Game.Play;

/// <summary>Lets everybody find the board of the running level.</summary>
public sealed class GameController
{
    public BaseFieldController? FieldController { get; private set; }

    public void SetFieldController(BaseFieldController? fieldController) => FieldController = fieldController;
}
