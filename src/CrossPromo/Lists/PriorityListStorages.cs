namespace Pexil.CrossPromo;

/// <summary>How the order of the apps comes about, by the numbers that remote configuration uses.</summary>
public enum SwitchingListAlgorithm { Shifting = 0, Weights = 1, UniformDistribution = 2 }
