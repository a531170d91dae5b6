// For every program of the check build. The leak checker of g++ 12 now and then crashes on what it noted of
// other threads' storage ("Tracer caught signal 11"); without those notes it doesn't.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
