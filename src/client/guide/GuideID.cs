namespace Snoutkin.Client;

public enum GuideID { Bet = 3, Novice = 5, FucUnlock = 6, Spin = 8 }
