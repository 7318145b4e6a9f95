using Game.Physics.Visuals;

namespace Game.Shot;

/// <summary>Moves the table up, a little smaller, while the power bar lies at the bottom of the screen.</summary>
public sealed class RoomForPowerBar : Behaviour
{
    [Field] private float scale = 0.87f;
    [Field] private float rise = 58;

    private static ShotVariables Shot => ShotVariables.Instance;

    protected override void Initialize() => Shot.PowerBarOrientation.Follow(this, MakeRoom);

    private void MakeRoom(int orientation)
    {
        bool isNeeded = (PowerBarOrientation)orientation == PowerBarOrientation.Horizontal;
        TableCamera view = GetComponent<TableCamera>();
        (view.Scale, view.Rise) = isNeeded ? (scale, rise) : (1, 0);
    }
}
