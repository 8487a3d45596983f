namespace Whale.TapGames.MoleTapping;

/// <summary>A mole that comes up, looks around and goes down after a while.</summary>
public sealed class MoMole : Component
{
    const float minLifetime = 1, maxLifetime = 3;
    const float popUpTime = 0.3f, popDownTime = 0.2f, hitAnimTime = 0.2f;

    /// <summary>Time that a golden mole stays up, as a fraction of a normal mole's time.</summary>
    const float SpecialHaste = 0.7f;

    static readonly Vector3 hiddenScale = new(1, 0, 1), hitScale = new(1.2f, 0.5f, 1);

    public MoGameManager game;
    public bool IsSpecial;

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
        yield return Wait.Seconds(Random.Range(minLifetime, maxLifetime) * (IsSpecial ? SpecialHaste : 1));
        isClickable = false;
        yield return this.ScaleTo(hiddenScale, popDownTime).Ease(Ease.Smooth);
        Node.Destroy();
    }

    public void BeHit()
    {
        if (!isClickable) return;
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
