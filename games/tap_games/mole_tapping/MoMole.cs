namespace Whale.TapGames.MoleTapping;

/// <summary>A mole that comes up, looks around and goes down after a while.</summary>
public sealed class MoMole : Component
{
    /// <summary>Time that a golden mole looks around, as a fraction of a normal mole's time.</summary>
    const float SpecialLifetimeFraction = 0.7f;

    static readonly Vector3 hiddenScale = new(1, 0, 1);

    /// <summary>Scale of a mole that the hammer has squashed.</summary>
    static readonly Vector3 hitScale = new(1.2f, 0.5f, 1);

    // Shortest and longest time that a mole looks around, in seconds.
    public float minLifetime = 1;
    public float maxLifetime = 3;

    /// <summary>Seconds that the mole takes to come up.</summary>
    public float popUpTime = 0.3f;

    /// <summary>Seconds that the mole takes to go down.</summary>
    public float popDownTime = 0.2f;

    /// <summary>Seconds until a mole that was hit is squashed.</summary>
    public float hitAnimTime = 0.2f;

    public MoGameManager game;

    /// <summary>Whether the mole is golden.</summary>
    public bool IsSpecial;

    /// <summary>Whether the mole is up, so that the hammer can hit it.</summary>
    public bool isClickable { get; private set; }

    protected override void OnStart()
    {
        Node.LocalScale = hiddenScale;
        Run(LifecycleRoutine());
    }

    IEnumerator<Wait> LifecycleRoutine()
    {
        Sound.Play(Sounds.Mole, 0.5f);
        yield return this.ScaleTo(1, popUpTime).Ease(Ease.Smooth);
        isClickable = true;
        var lifetime = Random.Range(minLifetime, maxLifetime) * (IsSpecial ? SpecialLifetimeFraction : 1);
        yield return Wait.Seconds(lifetime);
        isClickable = false;
        yield return this.ScaleTo(hiddenScale, popDownTime).Ease(Ease.Smooth);
        Node.Destroy();
    }

    /// <summary>Counts a hit. Call it only while the mole is up.</summary>
    public void BeHit()
    {
        isClickable = false;
        game.ProcessMoleHit(this);
        StopCoroutines();
        Run(HitAnimationRoutine());
    }

    IEnumerator<Wait> HitAnimationRoutine()
    {
        Node.GetInChildren<Picture>()!.Art = IsSpecial ? Props.HitGoldenMole : Props.HitMole;
        this.ShowBurst(look: BurstLook.Stars);
        yield return this.ScaleTo(hitScale, hitAnimTime).Ease(Ease.Smooth);
        yield return this.ScaleTo(hiddenScale, popDownTime).Ease(Ease.Smooth);
        Node.Destroy();
    }
}
