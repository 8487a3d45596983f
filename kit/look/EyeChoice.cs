namespace Whale.Kit;

/// <summary>
/// Knows the eye that a child trains, for all games that ask for it. Who can't read taps either, and the wrong one would train the
/// healthy eye: the one of last time has a ring, and the other one asks first.
/// </summary>
sealed class EyeChoice : Component
{
    const string Setting = "TrainedEye";

    readonly Button left, right;

    public EyeChoice(Action<Eye> choose)
    {
        (left, right) = (Tile(Eye.Left, "左眼"), Tile(Eye.Right, "右眼"));
        Tiles = Widgets.Row(left, right);

        Button Tile(Eye eye, string name) => Widgets.Tile(Glasses.For(eye), name, click: () =>
        {
            Last = eye;
            choose(eye);
        }).WithConfirmation(() => Last != eye && Last != Eye.Both);
    }

    public Node Tiles { get; }

    /// <summary>Both, as long as none was chosen.</summary>
    Eye Last
    {
        get => (Eye)Settings.GetInt(Setting);
        set => Settings.Set(Setting, (int)value);
    }

    protected override void OnEnable() => (Last == Eye.Left ? left : Last == Eye.Right ? right : null).ChooseInsteadOf(left, right);
}
