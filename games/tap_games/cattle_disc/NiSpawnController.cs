namespace Whale.TapGames.CattleDisc;

/// <summary>Lets a cow jump out of the middle at each press, if the next one is there.</summary>
public sealed class NiSpawnController : Component
{
    public float shootSpeed = 5;

    /// <summary>Seconds until the next cow looks out.</summary>
    public float cooldownTime = 0.5f;

    public Template cattlePrefab;
    public NiDiscController discController;
    public NiGameManager game;
    public Button shootButton;

    /// <summary>The head of the cow that is next.</summary>
    public Node next;

    protected override void OnStart() => shootButton.OnPress(Shoot);

    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed && !World.Pointer.IsOverInterface) Shoot();
    }

    void Shoot()
    {
        if (!game.isGameActive || IsWaiting(LookOut)) return;
        After(cooldownTime, LookOut);
        next.Hide();
        Sound.Play(Sounds.Jump);
        cattlePrefab.Make(Node, discController.Node.Position).Get<NiCattleController>()!.Initialize(shootSpeed, discController, game);
    }

    void LookOut()
    {
        next.Show();
        next.Pop(1.3f);
    }
}
