namespace Whale.Dichoptic.PairElimination;

/// <summary>Fills the pier with pairs of animals, which the child sends to the ship. Then the next ship comes.</summary>
public sealed class DxGameManager : Game
{
    const int GRID_COLUMNS = 6;
    const int GRID_ROWS = 6;
    const int AnimalCount = GRID_COLUMNS * GRID_ROWS;

    /// <summary>Largest width and height of the grid, in points. A larger one would reach the ship or the edge of the screen.</summary>
    const float MaxGridSize = 1000;

    // Size of an animal's tile, and the gaps between neighbouring tiles, in points. All are scaled down if there isn't enough room.
    public float animalSize = 140;
    public float paddingX = 30;
    public float paddingY = 30;

    public Node animalParent, victoryPanel;
    public Label levelText;
    public Ship ship;

    int currentLevel;
    int remainingAnimals;
    DxAnimal? selectedAnimal;

    /// <summary>Distance between the middles of neighbouring tiles, before the tiles are scaled down.</summary>
    Vector2 TileDistance => new(animalSize + paddingX, animalSize + paddingY);

    /// <summary>Scale of the tiles. It is below 1 if there wouldn't be enough room for them otherwise.</summary>
    float TileScale
    {
        get
        {
            var gridSize = new Vector2(GRID_COLUMNS, GRID_ROWS) * TileDistance - new Vector2(paddingX, paddingY);
            return MathF.Min(1, MaxGridSize / MathF.Max(gridSize.X, gridSize.Y));
        }
    }

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        victoryPanel.Hide();
        Select(null);
        foreach (var animal in animalParent.Children) animal.Destroy();
    }

    protected override void Begin()
    {
        levelText.Text = $"第 {currentLevel} 关";
        ship.Arrive();
        GenerateAnimals();
    }

    void GenerateAnimals()
    {
        remainingAnimals = AnimalCount;
        // There are two animals of each type. Until they are shuffled, they stand side by side.
        var types = new int[AnimalCount];
        for (var i = 0; i < AnimalCount; i++) types[i] = i / 2;
        Random.Shuffle(types);
        var size = animalSize * TileScale;
        for (var i = 0; i < AnimalCount; i++)
        {
            var position = PositionOf(column: i % GRID_COLUMNS, row: i / GRID_COLUMNS);
            var animal = new DxAnimal { animalType = types[i], Clicked = OnAnimalClicked };
            animalParent.AddElement(Drawing(animal, size, size)).At(position.X, position.Y);
            animal.Node.UniformScale = 0;
            animal.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(i * 0.02f);
        }
    }

    /// <summary>Returns a position on the pier, measured from its middle. The top row is row 0.</summary>
    Vector2 PositionOf(int column, int row)
    {
        const float middleColumn = (GRID_COLUMNS - 1) / 2f;
        const float middleRow = (GRID_ROWS - 1) / 2f;
        return new Vector2(column - middleColumn, middleRow - row) * TileDistance * TileScale;
    }

    /// <summary>Lets the guide hand show the first pair of the game. The child has to find the others alone.</summary>
    protected override void OnUpdate()
    {
        var isFirstPair = currentLevel == 1 && remainingAnimals == AnimalCount;
        if (!isFirstPair) return;
        var nextAnimal = animalParent.GetAllInChildren<DxAnimal>().Find(IsNextToTap);
        if (nextAnimal) ShowGuideHand(nextAnimal);
    }

    /// <summary>Returns whether the animal forms a pair with the selected one. If none is selected, the child can tap any animal.</summary>
    bool IsNextToTap(DxAnimal animal)
    {
        if (!selectedAnimal) return true;
        return animal != selectedAnimal && animal.animalType == selectedAnimal.animalType;
    }

    /// <summary>Selects the animal, or sends a matching pair to the ship.</summary>
    void OnAnimalClicked(DxAnimal animal)
    {
        var firstAnimal = selectedAnimal;
        if (!firstAnimal)
        {
            Select(animal);
            Sound.Play(Sounds.Pop);
        }
        else if (animal == firstAnimal)
        {
            // Many children tap an animal twice, or until they see that it is selected.
            if (IsTapLate) return;
            Select(null);
            Sound.Play(Sounds.Pop);
        }
        else if (animal.animalType == firstAnimal.animalType)
        {
            Select(null);
            SendToShip(firstAnimal, animal);
        }
        else
        {
            // The child can look for the second animal's partner next.
            Select(animal);
            firstAnimal.MarkWrong();
            animal.MarkWrong();
        }
    }

    void Select(DxAnimal? animal)
    {
        if (selectedAnimal) selectedAnimal.SetSelected(false);
        selectedAnimal = animal;
        if (animal) animal.SetSelected(true);
        ExpectLateTaps(SlowestReaction);
    }

    void SendToShip(DxAnimal firstAnimal, DxAnimal secondAnimal)
    {
        secondAnimal.MarkCorrect(); // One check mark is enough for the pair.
        ship.Board(firstAnimal, secondAnimal);
        remainingAnimals -= 2;
        // The ship leaves only when the last two animals have reached it.
        if (remainingAnimals == 0) End(CompleteLevel, Ship.BoardingSeconds);
    }

    /// <summary>Lets the ship leave. The next one comes with the next level.</summary>
    void CompleteLevel()
    {
        currentLevel++;
        Sound.Play(Sounds.Win);
        Celebrate();
        victoryPanel.Show();
        ship.Leave();
        After(1.5f, Play);
    }
}
