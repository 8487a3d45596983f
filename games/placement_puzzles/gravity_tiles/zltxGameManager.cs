namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Builds a level, and ends it when the character reaches the flag.</summary>
public sealed class zltxGameManager : Game
{
    /// <summary>
    /// Up to this level, the flag stands where the character can walk. In the next level, the child has to turn the room for the first
    /// time.
    /// </summary>
    public const int LastWalkingLevel = 2;

    /// <summary>After this many deaths the list of levels opens, because the child may want to try another level.</summary>
    const int maxDeaths = 10;

    /// <summary>Seconds until the result page appears after a level is won.</summary>
    const float WinSeconds = 2;

    /// <summary>Seconds until the character reappears after a death.</summary>
    const float DeathSeconds = 0.7f;

    public zltxGameUI ui;
    public zltxCameraController cameraController;
    public Node winPanel;
    public Levels levels;

    zltxPlayer player = null!;
    Level level = null!;
    int deathCount;

    /// <summary>The guide hand helps up to and including the first level where the child has to turn the room.</summary>
    protected override int GuidedLevels => LastWalkingLevel + 1;

    protected override void ResetRound()
    {
        foreach (var tile in Node.Children) tile.Destroy();
    }

    protected override void Begin()
    {
        level = levels.Load(number => LevelShelf.Load(World, number));
        deathCount = 0;
        ui.ShowLevel(levels.Current);
        AddTiles();
        var room = level.Room;
        Node.AddChild("Wallpaper").At(room.Center.X, room.Center.Y).Add(new Wallpaper { Size = room.Grown(-0.5f).Size, Order = -1 });
        cameraController.SetTarget(room, player.Node);
        StartAttempt();
    }

    void AddTiles()
    {
        foreach (var (cell, type, turns) in level.Tiles)
        {
            var template = zltxPool.GetTile(type);
            var tile = template.Instantiate(Node, new Vector3(cell.X, cell.Y, 0));
            tile.LocalAngle = turns * -90;
            if (type == TileType.Player) player = tile.Add(new zltxPlayer { manager = this, level = level });
        }
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || player.isBusy || levels.Current > GuidedLevels) return;
        // Solves the level again in every frame, which is fast because the first rooms are small. Prefers a path without turns, even if it
        // is longer.
        var solution = level.SolveByWalking(player.cell, player.gravity) ?? level.Solve(player.cell, player.gravity);
        if (solution is [var nextMove, ..]) ShowGuideHand(ui.ButtonFor(nextMove));
    }

    void StartAttempt()
    {
        ShowGravity(Cell.Down);
        player.ReturnToStart();
    }

    /// <summary>Turns the view, and returns the tween that does so.</summary>
    public Tween ShowGravity(Cell gravity)
    {
        ui.RotateCompass(gravity);
        return cameraController.Turn(gravity);
    }

    public void Do(Move move)
    {
        if (IsPlaying) player.Do(move);
    }

    public void OnPlayerDeath()
    {
        Sound.Play(Sounds.Spring);
        player.ShowBurst(look: BurstLook.Puff);
        player.Node.ScaleTo(0, 0.25f).Ease(Ease.InBack);
        deathCount++;
        After(DeathSeconds, deathCount == maxDeaths ? LeaveRound : Revive);
    }

    void Revive()
    {
        // A character that has fallen off the board has faded out.
        player.Node.FadeTo(1, 0.1f);
        StartAttempt();
    }

    public void OnPlayerWin()
    {
        if (!IsPlaying) return;
        Win(winPanel, WinSeconds);
        levels.SaveWin();
        player.Node.FindChild("Look")!.MoveBy(new(0, 0.35f), 0.2f).PingPong().Repeat(5);
    }
}
