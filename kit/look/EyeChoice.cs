namespace Whale.Kit;

/// <summary>
/// Lets the child choose which eye to train. Switching to the other eye needs a confirmation, because a child who can't read might choose
/// the healthy eye by mistake.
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

    /// <summary>The eye that was chosen last, or both if none has been chosen yet.</summary>
    Eye Last
    {
        get => (Eye)Settings.GetInt(Setting);
        set => Settings.Set(Setting, (int)value);
    }

    protected override void OnEnable() => (Last == Eye.Left ? left : Last == Eye.Right ? right : null).ChooseInsteadOf(left, right);
}
