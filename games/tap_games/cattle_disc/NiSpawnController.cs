namespace Whale.TapGames.CattleDisc;

/// <summary>Lets a cow jump out of the middle at each press, if the next one is ready.</summary>
public sealed class NiSpawnController : Component
{
    /// <summary>Seconds until the next cow is ready.</summary>
    const float cooldownTime = 0.5f;

    /// <summary>Speed of the cows on the rim, in degrees per second.</summary>
    public float rotationSpeed;

    public Template cattlePrefab;
    public NiGameManager game;
    public Button shootButton;

    /// <summary>Head of the next cow, visible when it is ready.</summary>
    public Node next;

    protected override void OnStart() => shootButton.OnPress(Shoot);

    protected override void OnUpdate()
    {
        if (World.Pointer.HasTouched) Shoot();
    }

    void Shoot()
    {
        if (!game.IsPlaying || IsWaiting(LookOut)) return;
        PauseFor(cooldownTime);
        Sound.Play(Sounds.Jump);
        MakeCow();
    }

    public NiCattleController MakeCow()
    {
        var cow = cattlePrefab.Instantiate(Node).Get<NiCattleController>()!;
        (cow.game, cow.rotationSpeed) = (game, rotationSpeed);
        return cow;
    }

    /// <summary>Lets no cow jump for this many seconds.</summary>
    public void PauseFor(float seconds)
    {
        Cancel(LookOut);
        After(seconds, LookOut);
        next.Hide();
    }

    void LookOut()
    {
        next.Show();
        next.Pop(1.3f);
    }
}
