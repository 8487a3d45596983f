namespace Whale.TapGames.CattleDisc;

/// <summary>Launches a cow from the middle of the planet on each press, except during short pauses.</summary>
public sealed class NiSpawnController : Component
{
    /// <summary>Speed at which a cow jumps to the rim, in units per second.</summary>
    public float shootSpeed = 5;

    /// <summary>
    /// Seconds until the next cow is ready. With less than <see cref="Game.UsualReaction"/>, the child can't launch it any sooner.
    /// </summary>
    public float cooldownTime = 0.5f;

    /// <summary>
    /// Speed at which the cows walk around the rim, in degrees per second. The game sets it for each planet, from its own
    /// <see cref="NiGameManager.rotationSpeed"/>.
    /// </summary>
    public float rotationSpeed;

    public Template cattlePrefab;
    public NiGameManager game;
    public Button shootButton;

    /// <summary>Head of the next cow. It is hidden until that cow is ready.</summary>
    public Node nextCow;

    /// <summary>
    /// Whether the child has to wait for the next cow. <see cref="PauseFor"/> schedules <see cref="ShowNextCow"/> for the end of the pause.
    /// </summary>
    bool IsPausing => IsScheduled(ShowNextCow);

    protected override void OnStart() => shootButton.OnPress(Shoot);

    protected override void OnUpdate()
    {
        if (World.Pointer.WasTapped) Shoot();
    }

    void Shoot()
    {
        if (!game.IsPlaying || IsPausing || game.IsTapLate) return;
        PauseFor(cooldownTime);
        game.ExpectLateTaps(Game.UsualReaction); // Many children tap twice, but mean only one cow.
        Sound.Play(Sounds.Jump);
        MakeCow();
    }

    /// <summary>Adds a cow that jumps from the middle of the planet.</summary>
    public NiCattleController MakeCow()
    {
        var cow = cattlePrefab.Instantiate(Node).Get<NiCattleController>()!;
        cow.game = game;
        cow.moveSpeed = shootSpeed;
        cow.rotationSpeed = rotationSpeed;
        return cow;
    }

    /// <summary>Prevents the child from launching a cow for this many seconds.</summary>
    public void PauseFor(float seconds)
    {
        Cancel(ShowNextCow);
        After(seconds, ShowNextCow);
        nextCow.Hide();
    }

    void ShowNextCow()
    {
        nextCow.Show();
        nextCow.PunchScale(1.3f);
    }
}
